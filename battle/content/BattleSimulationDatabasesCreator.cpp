#include "battle/content/BattleSimulationDatabasesCreator.h"

#include "battle/content/BasicStateSetSimulationData.h"
#include "battle/content/BattleDefinition.h"
#include "battle/content/CardSimulationData.h"
#include "battle/content/HitReactionSet.h"
#include "battle/content/IAssetsDatabase.h"
#include "battle/content/Keyframes.h"
#include "battle/content/ProjectileState.h"
#include "platform/base/Text.h"
#include "simulation/BattleConstants.h"
#include "simulation/ExactFloatingPoint.h"

#include <algorithm>
#include <stdexcept>

namespace ZUB
{
namespace
{

// Returns the simulation id of a required state. Throws if the state is missing.
int RequiredState(const State* state, const ContentData& owner, const char* field, const IAssetsDatabase& assets)
{
    const int id = assets.GetIndexOf<State>(state);
    if (id < 0)
        throw std::runtime_error(Platform::Format("{0}: {1} is missing", owner.Id(), field));
    return id;
}

// Levels come from players and servers, so they are clamped: far beyond the highest level, health would overflow.
int InRange(int level) { return std::clamp(level, 0, 100); }

BattlerData CreateBattlerData(const BattlerDefinition& battler, const IAssetsDatabase& assets)
{
    const auto* moveSet = assets.Get<BasicStateSetSimulationData>(battler.basicStateSet);
    if (!moveSet)
        throw std::runtime_error(Platform::Format("The move set \"{0}\" isn't loaded", battler.basicStateSet));
    const auto action = [&](const State* state, const char* field) {
        return ActionData{RequiredState(state, *moveSet, field, assets), InRange(battler.level)};
    };

    BattlerData data{
        .randomSeed = battler.randomSeed,
        .level = InRange(battler.level),
        .idleAction = action(moveSet->idleState, "idleState"),
        .introAction = action(moveSet->introState, "introState"),
        .guardAction = action(moveSet->guardState, "guardState"),
        .backdashAction = action(moveSet->backdashState, "backdashState"),
        .homingDashAction = action(moveSet->homingDashState, "homingDashState"),
    };
    for (int copy = 0; copy < BattleConstants::CardCopies; copy++)
        for (const auto& card : battler.deck)
            data.deck.push_back({assets.GetIndex<CardSimulationData>(card.cardId), InRange(card.level)});
    for (const auto& pair : moveSet->dodgeStates)
        data.dodgeActions.push_back({action(pair.left, "dodgeStates"), action(pair.right, "dodgeStates")});
    for (const auto* state : moveSet->autoComboStates)
        data.mainComboActions.push_back(action(state, "autoComboStates"));
    return data;
}

HitReactionSetData CreateHitReactionSetData(const HitReactionSet& set, const IAssetsDatabase& assets)
{
    HitReactionSetData data{set.alignWithHitDirection, {}};
    for (const auto& pair : set.states)
        data.states.push_back({RequiredState(pair.state, set, "states", assets), pair.direction});
    return data;
}

CardData CreateCardData(const CardSimulationData& card, const IAssetsDatabase& assets)
{
    const auto required = [&](const State* state, const char* field) {
        return CardActionData{RequiredState(state, card, field, assets)};
    };
    const auto optional = [&](const State* state) { return CardActionData{assets.GetIndexOf<State>(state)}; };
    return {
        .cost = card.cost,
        .initialStanceId = assets.GetIndexOf<StanceSimulationData>(card.initialStance),
        .finalStanceId = assets.GetIndexOf<StanceSimulationData>(card.finalStance),
        .cinematicRequiredDistance = card.cinematicStateRange,
        .specialAction = required(card.singleCardState, "singleCardState"),
        .activationAction = required(card.state, "state"),
        .cinematicStarterAction = required(card.cinematicStarterState, "cinematicStarterState"),
        .cinematicPreLinkerAction = optional(card.cinematicPreLinkerState),
        .cinematicLinkerAction = required(card.cinematicLinkerState, "cinematicLinkerState"),
        .cinematicPreFinisherAction = optional(card.cinematicPreFinisherState),
        .cinematicFinisherAction = required(card.cinematicFinisherState, "cinematicFinisherState"),
    };
}

// Creates a record for each piece of content, indexed by simulation id.
template <typename Record, typename Content, typename Create>
SimulationDatabase<Record> CreateDatabase(const std::vector<const Content*>& contents, Create create, const auto& ids)
{
    SimulationDatabase<Record> database;
    for (const auto* content : contents)
        database.entries.push_back(create(*content, ids));
    return database;
}

} // namespace

BattleSimulationDatabases
BattleSimulationDatabasesCreator::Create(const BattleDefinition& battleDefinition, const IAssetsDatabase& assets) const
{
    const ExactFloatingPoint exact;
    BattlerDatabase battlers;
    for (const auto& battler : battleDefinition.battlers)
        battlers.entries.push_back(CreateBattlerData(battler, assets));
    return {
        .battlerDatabase = std::move(battlers),
        .stateDatabase = CreateDatabase<StateData>(assets.GetAssets<State>(), CreateStateData, assets),
        .projectileStateDatabase =
            CreateDatabase<ProjectileStateData>(assets.GetAssets<ProjectileState>(), CreateProjectileStateData, assets),
        .hitReactionSetDatabase =
            CreateDatabase<HitReactionSetData>(assets.GetAssets<HitReactionSet>(), CreateHitReactionSetData, assets),
        .cardDatabase = CreateDatabase<CardData>(assets.GetAssets<CardSimulationData>(), CreateCardData, assets),
    };
}

} // namespace ZUB
