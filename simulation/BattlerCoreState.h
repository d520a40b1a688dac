#pragma once

#include "simulation/Float2.h"

#include <cstdint>

namespace ZUB
{

enum class CommandType : std::uint8_t
{
    None = 0,
    Movement = 1,
    Normal = 2,
    Special = 3,
    Super = 4,
};

// Names the counters of Statistics.
enum class SimulationEventTypes
{
    Invalid = -1,
    DodgeExecuted = 0,
    BackdashExecuted = 1,
    HomingDashExecuted = 2,
    NormalExecuted = 3,
    SpecialExecuted = 4,
    SuperExecuted = 5,
    MovementHit = 6,
    MainNormalHit = 7,
    BlockedHit = 8,
    SuperHit = 9,
};

struct Statistics
{
    int DodgeExecuted = 0;
    int BackdashExecuted = 0;
    int HomingDashExecuted = 0;
    int NormalExecuted = 0;
    int SpecialExecuted = 0;
    int SuperExecuted = 0;
    CommandType LastCommandType = CommandType::None;
    int MovementHit = 0;
    int MainNormalHit = 0;
    int BlockedHit = 0;
    int SuperHit = 0;

    int GetStatistics(SimulationEventTypes type) const;
    void Reset(); // the counters alone
};

// All of a battler that acts on the battle; what its player holds is in BattlerInputState.
struct BattlerCoreState
{
    struct
    {
        int StateId = 0;
        int Level = 0;
        int CurrentTick = 0; // ticks that the state has advanced
        int PartialTick = 0; // ticks that it has been held at CurrentTick
        int KeyframeIndex = 0;
        int HitStun = 0; // can't act before CurrentTick reaches it
    } State;
    struct
    {
        int Ticks = 0;
    } Paused;
    struct
    {
        int Version = 0; // rises while the battler escapes tracking
    } Targetable;
    struct
    {
        int Target = 0;
        int LockedVersion = 0; // the target's Targetable.Version at the last lock
    } Targeter;
    struct
    {
        float Value = 0; // where a super's next cinematic hit puts the target
    } HitKnockbackTarget;
    struct
    {
        Float2 Value;
    } Position, PreviousPosition;
    struct
    {
        Float2 Value; // still to be applied
    } KnockbackPosition;
    struct
    {
        Float2 Value; // a unit vector
    } Direction;
    struct
    {
        int Value = 0; // may fall below 0
        int MaxValue = 0;
        bool IsDead = false;
    } Health;
    struct
    {
        int Value = 0; // in stamina ticks, BattleConstants::TicksPerStamina a point
    } Stamina;
    struct
    {
        int Value = 0; // in ticks
    } DodgeStaling;
    struct
    {
        int Value = 0; // hits received in the current combo
        int TotalDamage = 0;
    } HitCounter;
    ZUB::Statistics Statistics;
};

struct ProjectileCoreState
{
    struct
    {
        int OwnerId = 0;
        int InstanceId = 0; // for the views
        ZUB::CommandType CommandType = ZUB::CommandType::None;
    } Projectile;
    struct
    {
        int ProjectileStateId = 0;
        int Level = 0;
        int CurrentTick = 0;
        int PartialTick = 0;
        int KeyframeIndex = 0;
        bool HitContact = false; // has hit, and goes at its next advancing tick
    } ProjectileState;
    struct
    {
        int Ticks = 0;
    } Paused;
    struct
    {
        Float2 Value;
    } Position, Direction;
};

} // namespace ZUB
