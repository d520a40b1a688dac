#pragma once

#include "simulation/Float2.h"
#include "simulation/StateData.h"

#include <array>
#include <vector>

namespace ZUB
{

struct Hit
{
    Float2 Direction; // that the attacker or the projectile faces
    int Damage = 0;
    bool IsKillingDamage = false;
    int Priority = 0;
    int HitPause = 0;
    int HitStun = 0;
    int OwnerId = 0;
    int TargetId = 0;
    int InstanceId = 0; // for the views
    int HitId = -1;
    int HitReactionSetId = -1;
    Float2 KnockbackOffset;
    int KOHitReactionSetId = -1;
    Float2 KOKnockbackOffset;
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

// "What if this battler did that now?"
struct PredictionRequest
{
    int BattlerId = 0;
    ZUB::AIAction AIAction = ZUB::AIAction::Idle;
    ActionData Action;   // state -1: go on as now
    int StaminaCost = 0; // in points
};

// The answer, counted over the ticks in which battlers can act at all. Self is the request's battler.
struct PredictionResult
{
    int Ticks = 0;
    int SelfStaminaTicksSpent = 0;
    int TargetStaminaTicksSpent = 0;
    int SelfHealthLost = 0;
    int TargetHealthLost = 0;
    int SelfCanActTicks = 0;
    int TargetCanActTicks = 0;
    int SelfIsIdleTicks = 0;
    int TargetIsIdleTicks = 0;
    int SelfCanActTicksAtEnd = 0; // the unbroken run that reaches the end
    int TargetCanActTicksAtEnd = 0;
    int SelfIsIdleTicksAtEnd = 0;
    int TargetIsIdleTicksAtEnd = 0;
    int SuperTriggered = 0; // 1 by self, -1 by the target

    bool operator==(const PredictionResult&) const = default;
};

// What a tick finds out and the next one forgets. Never part of a snapshot.
struct TempState
{
    TempState();

    std::array<int, 2> HitPriorities{}; // of the hit that each battler landed
    std::vector<Hit> Hits;
    std::vector<int> SuperStartRequests; // battlers whose hit starts a cinematic
    std::vector<PredictionRequest> PredictionRequests;
    std::vector<PredictionResult> PredictionResults; // one for each request

    void Clear();
};

} // namespace ZUB
