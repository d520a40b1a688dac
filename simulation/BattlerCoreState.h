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
    int dodgeExecuted = 0;
    int backdashExecuted = 0;
    int homingDashExecuted = 0;
    int normalExecuted = 0;
    int specialExecuted = 0;
    int superExecuted = 0;
    CommandType lastCommandType = CommandType::None;
    int movementHit = 0;
    int mainNormalHit = 0;
    int blockedHit = 0;
    int superHit = 0;

    int GetStatistics(SimulationEventTypes type) const;
    void Reset(); // the counters alone
};

// All of a battler that acts on the battle; what its player holds is in BattlerInputState.
struct BattlerCoreState
{
    struct
    {
        int stateId = 0;
        int level = 0;
        int currentTick = 0; // ticks that the state has advanced
        int partialTick = 0; // ticks that it has been held at CurrentTick
        int keyframeIndex = 0;
        int hitStun = 0; // can't act before CurrentTick reaches it
    } state;
    struct
    {
        int ticks = 0;
    } paused;
    struct
    {
        int version = 0; // rises while the battler escapes tracking
    } targetable;
    struct
    {
        int target = 0;
        int lockedVersion = 0; // the target's Targetable.Version at the last lock
    } targeter;
    struct
    {
        float value = 0; // where a super's next cinematic hit puts the target
    } hitKnockbackTarget;
    struct
    {
        Float2 value;
    } position, previousPosition;
    struct
    {
        Float2 value; // still to be applied
    } knockbackPosition;
    struct
    {
        Float2 value; // a unit vector
    } direction;
    struct
    {
        int value = 0; // may fall below 0
        int maxValue = 0;
        bool isDead = false;
    } health;
    struct
    {
        int value = 0; // in stamina ticks, BattleConstants::TicksPerStamina a point
    } stamina;
    struct
    {
        int value = 0; // in ticks
    } dodgeStaling;
    struct
    {
        int value = 0; // hits received in the current combo
        int totalDamage = 0;
    } hitCounter;
    ZUB::Statistics statistics;
};

struct ProjectileCoreState
{
    struct
    {
        int ownerId = 0;
        int instanceId = 0; // for the views
        ZUB::CommandType commandType = ZUB::CommandType::None;
    } projectile;
    struct
    {
        int projectileStateId = 0;
        int level = 0;
        int currentTick = 0;
        int partialTick = 0;
        int keyframeIndex = 0;
        bool hitContact = false; // has hit, and goes at its next advancing tick
    } projectileState;
    struct
    {
        int ticks = 0;
    } paused;
    struct
    {
        Float2 value;
    } position, direction;
};

} // namespace ZUB
