#pragma once

#include "simulation/Float2.h"
#include "simulation/StateData.h"

#include <array>
#include <vector>

namespace ZUB
{

struct Hit
{
    Float2 direction; // where the attacker or the projectile faces
    int damage = 0;
    bool isKillingDamage = false;
    int priority = 0;
    int hitPause = 0;
    int hitStun = 0;
    int ownerId = 0;
    int targetId = 0;
    int instanceId = 0; // lets the views tell hits apart
    int hitId = -1;
    int hitReactionSetId = -1;
    Float2 knockbackOffset;
    int koHitReactionSetId = -1;
    Float2 koKnockbackOffset;
};

enum class AIAction
{
    Idle = 0,
    Guard = 1,
    DodgeLeft = 2,
    DodgeRight = 3,
    Backdash = 4,
    HomingDash = 5,
    Normal = 6,
    Special0 = 7,
    Special1 = 8,
    Special2 = 9,
    Special3 = 10,
    Super0 = 11, // any super whose first card is in slot 0
    Super1 = 12,
    Super2 = 13,
    Super3 = 14,
};

// Asks for a forecast of what happens if the battler starts this action now.
struct PredictionRequest
{
    int battlerId = 0;
    ZUB::AIAction aiAction = ZUB::AIAction::Idle;
    ActionData action;   // a state id of -1 means: stay in the current state
    int staminaCost = 0; // in points
};

// The forecast for a request. "Self" is the request's battler. Ticks in phases where nobody can act don't count as
// CanAct or IsIdle.
struct PredictionResult
{
    int ticks = 0;
    int selfStaminaTicksSpent = 0;
    int targetStaminaTicksSpent = 0;
    int selfHealthLost = 0;
    int targetHealthLost = 0;
    int selfCanActTicks = 0;
    int targetCanActTicks = 0;
    int selfIsIdleTicks = 0;
    int targetIsIdleTicks = 0;
    int selfCanActTicksAtEnd = 0; // consecutive ticks at the end of the forecast
    int targetCanActTicksAtEnd = 0;
    int selfIsIdleTicksAtEnd = 0;
    int targetIsIdleTicksAtEnd = 0;
    int superTriggered = 0; // 1 if self triggers a super's cinematic, -1 if the target does

    bool operator==(const PredictionResult&) const = default;
};

// Intermediate results of one tick, cleared before the next one. Never part of a snapshot.
struct TempState
{
    TempState();

    std::array<int, 2> hitPriorities{}; // priority of the hit that each battler landed
    std::vector<Hit> hits;
    std::vector<int> superStartRequests; // battlers whose hit starts a super's cinematic
    std::vector<PredictionRequest> predictionRequests;
    std::vector<PredictionResult> predictionResults; // one for each request

    // True if the target's own hit in this tick has a higher priority, so that `hit` has no effect.
    bool IsOutdone(const Hit& hit) const { return hit.priority < hitPriorities[hit.targetId]; }

    void Clear();
};

} // namespace ZUB
