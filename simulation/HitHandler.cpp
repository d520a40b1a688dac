#include "simulation/HitHandler.h"

#include "simulation/Float2Extensions.h"
#include "simulation/StateUpdate.h"

namespace ZUB
{
namespace
{

void React(BattlerCoreState& battler, const Hit& hit, bool isKO, const HitReactionSetDatabase& reactions)
{
    const int setId = isKO ? hit.KOHitReactionSetId : hit.HitReactionSetId;
    if (setId < 0)
        return;

    Float2& direction = battler.Direction.Value;
    const auto reaction = reactions.Item(setId).GetHitReaction(-InverseTransformVector(hit.Direction, direction));
    if (reaction.AlignWithHitDirection)
        direction = -CalculateForwardVector(hit.Direction, reaction.HitReactionSnapDirection);

    EnterState(battler, reaction.HitReactionStateId, 0);
    battler.KnockbackPosition.Value = isKO ? hit.KOKnockbackOffset : hit.KnockbackOffset;
    battler.State.HitStun = isKO ? 0 : hit.HitStun;
    battler.Paused.Ticks = isKO ? 0 : hit.HitPause;
}

GameResult KnockOut(const BattlerCoreState& battler0, const BattlerCoreState& battler1)
{
    const auto score = [](const auto& own, const auto& opponent) {
        return ScoreData{
            own.IsDead ? 0 : own.Value, opponent.MaxValue - opponent.Value, opponent.IsDead ? -opponent.Value : 0};
    };
    const bool isDraw = battler0.Health.IsDead && battler1.Health.IsDead;
    return {
        GameEndReason::KO,
        isDraw                   ? -1
        : battler0.Health.IsDead ? 1
                                 : 0,
        score(battler0.Health, battler1.Health), score(battler1.Health, battler0.Health)};
}

// Nobody scores.
GameResult TimeOut(int health0, int health1)
{
    return {GameEndReason::TimeOut, health0 == health1 ? -1 : health1 > health0 ? 1 : 0};
}

} // namespace

void HitHandler::Update(CoreState& core, const HitReactionSetDatabase& reactions, const TempState& temp)
{
    struct
    {
        const Hit* best = nullptr;
        bool isKilling = false;
    } received[2];

    for (const Hit& hit : temp.Hits)
    {
        if (hit.Priority < temp.HitPriorities[hit.TargetId])
            continue; // the target's own hit was stronger
        if (hit.Damage != 0)
        {
            BattlerCoreState& target = core.Battlers[hit.TargetId];
            target.Health.Value -= hit.Damage;
            ++target.HitCounter.Value;
            target.HitCounter.TotalDamage += hit.Damage;
        }
        auto& [best, isKilling] = received[hit.TargetId];
        isKilling |= hit.IsKillingDamage;
        if (!best || hit.Priority > best->Priority)
            best = &hit;
    }

    for (int id = 0; id < 2; ++id)
    {
        BattlerCoreState& battler = core.Battlers[id];
        const bool isKO = received[id].isKilling && battler.Health.Value <= 0 && !core.GlobalBattleState.IsTrainingMode;
        if (isKO)
            battler.Health.IsDead = true;
        if (received[id].best)
            React(battler, *received[id].best, isKO, reactions);
    }
}

void CheckBattleEnd::Update(CoreState& core)
{
    if (core.GlobalBattleState.IsTrainingMode)
        return;
    const auto& [battler0, battler1] = core.Battlers;
    if (battler0.Health.IsDead || battler1.Health.IsDead)
        core.GameResult = KnockOut(battler0, battler1);
    else if (core.GlobalBattleState.IsTimeOut())
        core.GameResult = TimeOut(battler0.Health.Value, battler1.Health.Value);
}

} // namespace ZUB
