#include "views/battle/Accent.h"

#include "battle/content/SimulationIds.h"
#include "simulation/BattleModel.h"
#include "simulation/BattleSimulationDatabases.h"
#include "simulation/CardHand.h"
#include "simulation/Float2Extensions.h"
#include "views/battle/RollbackSimulationView.h"
#include "views/content/AssetLoaderDatabase.h"
#include "views/content/CardViewData.h"

#include <algorithm>

namespace ZUB
{
namespace
{

constexpr int k_impactTicks = 3;
constexpr int k_lastImpactTicks = 5;

Platform::Vector3 ChestOf(const BattlerCoreState& battler)
{
    return FromHorizontalToFloat3(battler.position.value) + Platform::Vector3{0, 1.25F, 0};
}

// The card that a battler plays in a super; -1 for none.
int SuperCardOf(const BattleModel& model, int battler)
{
    const InputState& inputs = model.BattleState().inputState;
    const BattlerInputState& input = inputs.battlers.at(static_cast<std::size_t>(battler));
    const auto& data = model.Databases().battlerDatabase;
    if (input.superLength < 1 || !data)
        return -1;
    const bool isCinematic = model.BattleState().coreState.globalBattleState.tickType == TickType::SuperTime;
    const int running = isCinematic ? std::clamp(inputs.superExecution.nextPreActionIndex, 1, input.superLength) : 1;
    return GetCardInstance(data->Item(battler), input, input.cards.length - running).cardId;
}

// Whether the battler has begun a super whose first blow may still land.
bool IsOpening(const BattleModel& model, int battler)
{
    if (SuperCardOf(model, battler) < 0)
        return false;
    const CoreState& core = model.BattleState().coreState;
    const auto& state = core.battlers.at(static_cast<std::size_t>(battler)).state;
    const auto& keyframes = model.Databases().stateDatabase.Item(state.stateId).keyframes;
    const Float2 target = core.battlers.at(static_cast<std::size_t>(1 - battler)).position.value;
    return std::any_of(
               keyframes.begin() + state.keyframeIndex, keyframes.end(),
               [](const StateKeyframe& key) {
                   return key.hitDef || !key.projectiles.empty() || key.nextState.conditionalDistance > 0;
               }) ||
           std::ranges::any_of(core.projectiles, [&](const ProjectileCoreState& shot) {
               const bool isSupers =
                   shot.projectile.ownerId == battler && shot.projectile.commandType == CommandType::Super;
               return isSupers && Dot(target - shot.position.value, shot.direction.value) > 0; // still approaching
           });
}

// Whether the battler has just been knocked down: he is in hit pause, on the first tick of his fall.
bool IsBeingFelled(const BattlerCoreState& battler, const BattleModel& model)
{
    const auto& state = battler.state;
    return state.currentTick == 0 && battler.health.value > 0 && battler.paused.ticks > 0 && IsFelled(battler, model);
}

} // namespace

bool IsShooting(const BattleModel& model, int battler)
{
    const CoreState& core = model.BattleState().coreState;
    const auto& state = core.battlers.at(static_cast<std::size_t>(battler)).state;
    const auto& keyframes = model.Databases().stateDatabase.Item(state.stateId).keyframes;
    return std::any_of(
               keyframes.begin() + state.keyframeIndex, keyframes.end(),
               [](const StateKeyframe& key) { return !key.projectiles.empty(); }) ||
           std::ranges::any_of(core.projectiles, [battler](const ProjectileCoreState& projectile) {
               return projectile.projectile.ownerId == battler;
           });
}

bool IsFelled(const BattlerCoreState& battler, const BattleModel& model)
{
    return model.Databases().stateDatabase.Item(battler.state.stateId).keyframes.front().hitImmunity.isJuggling;
}

Accent AccentOf(const BattleModel& model)
{
    const CoreState& state = model.BattleState().coreState;
    const GlobalBattleState& phase = state.globalBattleState;
    const int since = phase.globalTick - phase.globalStateStartTick;
    const auto super = [&](int source) -> Accent {
        const bool isHit = phase.tickType == TickType::SuperHitPause;
        return {
            .kind = Accent::Kind::Super,
            .tick = since,
            .isImpact = isHit && since <= k_impactTicks,
            .striker = source,
            .isRushing = phase.tickType != TickType::SuperHitPause && phase.tickType != TickType::SuperTime &&
                         !IsShooting(model, source),
            .cardId = SuperCardOf(model, source),
            .place = ChestOf(state.battlers.at(static_cast<std::size_t>(1 - source)))};
    };
    switch (phase.tickType)
    {
    case TickType::KOPause:
    case TickType::KOFinish:
    case TickType::Outro:
    case TickType::OutroIdle: {
        const bool isBlow = phase.tickType == TickType::KOPause && state.gameResult.gameEndReason == GameEndReason::KO;
        return {
            .kind = Accent::Kind::KO,
            .tick = since,
            .isImpact = isBlow && since <= k_lastImpactTicks,
            .striker = state.gameResult.winnerId,
            .place = ChestOf(state.battlers[state.gameResult.winnerId == 1 ? 0 : 1])};
    }
    case TickType::SuperActivation:
    case TickType::SuperHitPause:
    case TickType::SuperTime:
        return super(phase.superTimeSourceId);
    case TickType::Normal:
        break;
    default:
        return {};
    }
    for (int i = 0; i < 2; ++i)
        if (IsOpening(model, i))
            return super(i);
    for (const BattlerCoreState& battler : state.battlers)
        if (IsBeingFelled(battler, model))
            return {
                .kind = Accent::Kind::Blow,
                .tick = battler.state.partialTick,
                .isImpact = battler.state.partialTick < k_impactTicks,
                .place = ChestOf(battler)};
    return {};
}

Platform::Color
ColorOfCard(int cardId, const ISimulationIdToAssetIdMapper* ids, const IAssetLoaderDatabase<CardBasicViewData>& cards)
{
    const std::string* id = ids ? ids->GetCardId(cardId) : nullptr;
    const auto card = id ? cards.GetAsset(*id) : nullptr;
    return card && card->initialStance ? card->initialStance->color : Platform::Color();
}

} // namespace ZUB
