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

// One code for each counter of Statistics.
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
    void Reset(); // keeps lastCommandType
};

// A battler's physical state. The player's cards and pending inputs are in BattlerInputState.
struct BattlerCoreState
{
    struct
    {
        int stateId = 0;
        int level = 0;
        int currentTick = 0; // ticks since the state was entered, without pauses
        int partialTick = 0; // ticks for which a pause has held the state at currentTick
        int keyframeIndex = 0;
        int hitStun = 0; // in ticks: the battler can't act until currentTick reaches it
    } state;
    struct
    {
        int ticks = 0;
    } paused;
    struct
    {
        int version = 0; // increases in every tick in which the battler escapes tracking
    } targetable;
    struct
    {
        int target = 0;
        int lockedVersion = 0; // the target's targetable.version at the last lock-on
    } targeter;
    struct
    {
        float value = 0; // distance to which a super's next cinematic hit moves the target
    } hitKnockbackTarget;
    struct
    {
        Float2 value;
    } position, previousPosition;
    struct
    {
        Float2 value; // the rest of a knockback, still to be applied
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
        int value = 0; // in ticks: BattleConstants::TicksPerStamina make one stamina point
    } stamina;
    struct
    {
        int value = 0; // ticks until dodges are fresh again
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
        int instanceId = 0; // lets the views tell projectiles apart
        ZUB::CommandType commandType = ZUB::CommandType::None;
    } projectile;
    struct
    {
        int projectileStateId = 0;
        int level = 0;
        int currentTick = 0;
        int partialTick = 0;
        int keyframeIndex = 0;
        bool hitContact = false; // true after a hit: the projectile is removed on its next unpaused tick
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
