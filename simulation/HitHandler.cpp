#include "simulation/HitHandler.h"

#include "simulation/Float2Extensions.h"
#include "simulation/StateUpdate.h"

namespace ZUB
{
namespace
{

void React(BattlerCoreState& battler, const Hit& hit, bool isKO, const HitReactionSetDatabase& reactions)
{
    const int setId = isKO ? hit.koHitReactionSetId : hit.hitReactionSetId;
    if (setId < 0)
        return;

    Float2& direction = battler.direction.value;
    const auto reaction = reactions.Item(setId).GetHitReaction(-InverseTransformVector(hit.direction, direction));
    if (reaction.alignWithHitDirection)
        direction = -CalculateForwardVector(hit.direction, reaction.hitReactionSnapDirection);

    EnterState(battler, reaction.hitReactionStateId, 0);
    battler.knockbackPosition.value = isKO ? hit.koKnockbackOffset : hit.knockbackOffset;
    battler.state.hitStun = isKO ? 0 : hit.hitStun;
    battler.paused.ticks = isKO ? 0 : hit.hitPause;
}

GameResult KnockOut(const BattlerCoreState& battler0, const BattlerCoreState& battler1)
{
    const auto score = [](const auto& own, const auto& opponent) {
        return ScoreData{
            own.isDead ? 0 : own.value, opponent.maxValue - opponent.value, opponent.isDead ? -opponent.value : 0};
    };
    const bool isDraw = battler0.health.isDead && battler1.health.isDead;
    return {
        GameEndReason::KO,
        isDraw                   ? -1
        : battler0.health.isDead ? 1
                                 : 0,
        score(battler0.health, battler1.health), score(battler1.health, battler0.health)};
}

// The battler with more health wins, but neither gets a score.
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

    for (const Hit& hit : temp.hits)
    {
        if (temp.IsOutdone(hit))
            continue;
        if (hit.damage != 0)
        {
            BattlerCoreState& target = core.battlers[hit.targetId];
            target.health.value -= hit.damage;
            ++target.hitCounter.value;
            target.hitCounter.totalDamage += hit.damage;
        }
        auto& [best, isKilling] = received[hit.targetId];
        isKilling |= hit.isKillingDamage;
        if (!best || hit.priority > best->priority)
            best = &hit;
    }

    for (int id = 0; id < 2; ++id)
    {
        BattlerCoreState& battler = core.battlers[id];
        const bool isKO = received[id].isKilling && battler.health.value <= 0 && !core.globalBattleState.isTrainingMode;
        if (isKO)
            battler.health.isDead = true;
        if (received[id].best)
            React(battler, *received[id].best, isKO, reactions);
    }
}

void CheckBattleEnd::Update(CoreState& core)
{
    if (core.globalBattleState.isTrainingMode)
        return;
    const auto& [battler0, battler1] = core.battlers;
    if (battler0.health.isDead || battler1.health.isDead)
        core.gameResult = KnockOut(battler0, battler1);
    else if (core.globalBattleState.IsTimeOut())
        core.gameResult = TimeOut(battler0.health.value, battler1.health.value);
}

} // namespace ZUB
