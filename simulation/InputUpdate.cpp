#include "simulation/InputUpdate.h"

#include "simulation/ActionStart.h"
#include "simulation/IBattleInputs.h"
#include "simulation/InputBuffer.h"
#include "simulation/Supers.h"
#include "simulation/ValidInputUpdate.h"

namespace ZUB
{
namespace
{

// Access to the battlers that have data. Battles in tests and tools may have fewer than two.
class ActingBattlers
{
public:
    ActingBattlers(BattleState& battle, const BattleSimulationDatabases& databases)
        : _battle(battle), _databases(databases), _count(databases.BattlerCount())
    {}

    int Count() const { return _count; }
    ActingBattler operator[](int id) const
    {
        return {
            _battle.coreState.battlers[id], _battle.inputState.battlers[id], _databases.battlerDatabase->Item(id),
            _databases.cardDatabase};
    }

private:
    BattleState& _battle;
    const BattleSimulationDatabases& _databases;
    int _count;
};

// Starts the super of the first battler that has chosen one. Only one super can start in a tick.
void CheckSuperActivation(BattleState& battle, const ActingBattlers& battlers)
{
    for (int id = 0; id < battlers.Count(); ++id)
    {
        if (!IsSuper(InputBuffer::Chosen(battle.inputState.battlers[id])))
            continue;
        Supers::Activate(battlers[id]);
        battle.coreState.globalBattleState.SetSuperActivationTickType(id);
        battle.inputState.superExecution = {};
        return;
    }
}

void EnterKOFinish(CoreState& core)
{
    for (BattlerCoreState& battler : core.battlers)
        battler.paused.ticks = 0;
    for (ProjectileCoreState& projectile : core.projectiles)
        projectile.paused.ticks = 0;
}

// A hit ends its target's combo or super. If both battlers are hit in one tick, this only applies to the first hit.
void ResetInputOnHit(InputState& input, const TempState& temp)
{
    for (const Hit& hit : temp.hits)
    {
        if (hit.hitReactionSetId < 0 || temp.IsOutdone(hit))
            continue;
        input.battlers[hit.targetId].comboStep = 0;
        input.battlers[hit.targetId].superLength = 0;
        return;
    }
}

} // namespace

void InputUpdate::UpdateBeforeTick(
    BattleState& battle, const BattleSimulationDatabases& databases, const IBattleInputs& inputs)
{
    CoreState& core = battle.coreState;
    SuperExecution& execution = battle.inputState.superExecution;
    const TickType phase = core.globalBattleState.GetNextUpdateTickType();
    const int tick = core.globalBattleState.globalTick;
    const ActingBattlers battlers(battle, databases);

    for (int id = 0; id < 2; ++id)
        InputBuffer::Add(battle.inputState.battlers[id], tick, inputs.GetInput(tick, id));

    if (phase == TickType::Normal)
    {
        for (int id = 0; id < battlers.Count(); ++id)
            InputBuffer::Choose(battle.inputState.battlers[id], tick);
        CheckSuperActivation(battle, battlers);
        for (int id = 0; id < battlers.Count(); ++id)
            InputNormalAndSpecialHandler::Update(battlers[id], tick);
    }
    if (phase >= TickType::Normal && phase <= TickType::SuperTime)
        for (int id = 0; id < battlers.Count(); ++id)
            Supers::EnqueueCards(battlers[id], tick, execution);

    const bool isEntering = core.globalBattleState.IsEnteringNewState();
    if (phase == TickType::KOFinish && isEntering)
        EnterKOFinish(core);
    if (phase == TickType::SuperTime && isEntering)
        core.projectiles.clear();
    if (const int sourceId = core.globalBattleState.superTimeSourceId;
        phase == TickType::SuperTime && sourceId < battlers.Count())
    {
        const ActingBattler source = battlers[sourceId];
        if (isEntering)
            Supers::EnterSuperTime(source, execution);
        Supers::UpdateSequence(source, execution, databases.stateDatabase);
    }
}

void InputUpdate::UpdateAfterTick(
    BattleState& battle, const BattleSimulationDatabases& databases, const TempState& temp)
{
    ResetInputOnHit(battle.inputState, temp);

    const TickType phase = battle.coreState.globalBattleState.GetNextUpdateTickType();
    const ActingBattlers battlers(battle, databases);
    for (int id = 0; id < battlers.Count(); ++id)
        ValidInputUpdate::Update(battlers[id], phase, battle.inputState.superExecution, databases.stateDatabase);
}

} // namespace ZUB
