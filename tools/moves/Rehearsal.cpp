#include "tools/moves/Rehearsal.h"

#include "battle/content/BattleContent.h"
#include "battle/content/BattleDefinition.h"
#include "battle/content/BattleInitialSettings.h"
#include "battle/content/BattleSimulationDatabasesCreator.h"
#include "battle/runtime/HeadlessBattle.h"
#include "propagator/ConstantValue.h"
#include "simulation/BattleSnapshot.h"
#include "simulation/GameInputActions.h"
#include "simulation/IBattleInputs.h"
#include "simulation/StateUpdate.h"

#include <algorithm>
#include <limits>

using namespace ZUB;

namespace
{

class NobodyActs final : public IBattleInputs
{
    int GetInput(int, int) const override { return static_cast<int>(GameInputActions::Idle); }
    int GetFirstUnconfirmedIndex() const override { return std::numeric_limits<int>::max(); }
};

BattleState Opening(const ZUB::BattleModel& model)
{
    BattleState state = model.BattleState();
    state.coreState.globalBattleState = GlobalBattleState(false, TickType::Normal, -1);
    for (std::size_t id = 0; id < 2; id++)
        state.coreState.battlers[id].state = {
            model.Databases().battlerDatabase->Item(static_cast<int>(id)).idleAction.stateId};
    return state;
}

} // namespace

Rehearsal::Rehearsal(const std::string& moveSet, const std::string& otherMoveSet, const std::vector<std::string>& cards)
{
    const auto content = OpenBattleContent();
    RegisterBattleContent(assets, content);
    BattleDefinition definition;
    definition.battlers.resize(2);
    definition.battlers[0].basicStateSet = moveSet;
    definition.battlers[1].basicStateSet = otherMoveSet;
    // Splits the cards between both decks, because one deck has no room for all.
    for (std::size_t i = 0; i < cards.size(); i++)
        definition.battlers[i % 2].deck.push_back({cards[i]});
    PreloadNow(_database, definition, frames);
    _model = std::make_shared<ZUB::BattleModel>(
        std::make_shared<const BattleSimulationDatabases>(
            BattleSimulationDatabasesCreator().Create(definition, _database)),
        BattleInitialSettings::Default, std::make_shared<NobodyActs>());
    _beginning = Opening(*_model);
    _mapper = Propagator::ConstantValue::Create(
        std::shared_ptr<const ISimulationIdToAssetIdMapper>(std::shared_ptr<void>(), &_database));
    _shared = Propagator::ConstantValue::Create(std::shared_ptr<const ZUB::BattleModel>(_model));
    _zero = Propagator::ConstantValue::Create(0);
}

int Rehearsal::StateId(const std::string& state) const
{
    const auto& ids = _database.GetStateIds();
    const auto found = std::ranges::find(ids, state);
    return found == ids.end() ? -1 : static_cast<int>(found - ids.begin());
}

const BattlerCoreState& Rehearsal::Battler(int index) const
{
    return _model->BattleState().coreState.battlers.at(static_cast<std::size_t>(index));
}

const std::string& Rehearsal::StateOf(int index) const { return *_database.GetStateId(Battler(index).state.stateId); }

void Rehearsal::Begin(const Scene& scene)
{
    const auto start = [this](const BattleState& state) {
        BattleSnapshot snapshot;
        snapshot.CreateSnapshot(state);
        _model->RollbackToSnapshot(snapshot);
    };
    BattleState state = _beginning;
    CoreState& core = state.coreState;
    core.battlers[0].position.value = {-scene.distance / 2, 0};
    core.battlers[1].position.value = {scene.distance / 2, 0};
    start(state);
    constexpr int k_waiting = 20;
    for (int tick = 0; tick < k_waiting; tick++)
        Step();

    state = _model->BattleState();
    BattlerCoreState& fighter = core.battlers[0];
    if (scene.state.empty())
    {
        core.gameResult.winnerId = 0;
        core.globalBattleState.SetNextTickType(TickType::KOFinish);
    }
    else
        EnterState(fighter, StateId(scene.state), 0);
    if (scene.isReaction)
    {
        if (scene.isFromBehind)
            fighter.direction.value = {-1, 0};
        fighter.knockbackPosition.value = {-scene.pushback, 0};
        fighter.state.hitStun = scene.stun;
        fighter.paused.ticks = scene.pause;
    }
    if (scene.phase == TickType::SuperActivation)
        core.globalBattleState.SetSuperActivationTickType(0);
    else if (scene.phase == TickType::SuperTime)
        core.globalBattleState.SetNextSuperTime();
    start(state);
}

void Rehearsal::Step()
{
    _model->Tick(false);
    _tickConfirmed.OnNext({*_model, &_database});
    _completeFrame.OnNext(_model.get());
}
