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

// The battle's battlers as far as there is data of them.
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
            _battle.CoreState.Battlers[id], _battle.InputState.Battlers[id], _databases.BattlerDatabase->Item(id),
            _databases.CardDatabase};
    }

private:
    BattleState& _battle;
    const BattleSimulationDatabases& _databases;
    int _count;
};

// Only one super starts in a tick.
void CheckSuperActivation(BattleState& battle, const ActingBattlers& battlers)
{
    for (int id = 0; id < battlers.Count(); ++id)
    {
        if (!IsSuper(InputBuffer::Chosen(battle.InputState.Battlers[id])))
            continue;
        Supers::Activate(battlers[id]);
        battle.CoreState.GlobalBattleState.SetSuperActivationTickType(id);
        battle.InputState.SuperExecution = {};
        return;
    }
}

void EnterKOFinish(CoreState& core)
{
    for (BattlerCoreState& battler : core.Battlers)
        battler.Paused.Ticks = 0;
    for (ProjectileCoreState& projectile : core.Projectiles)
        projectile.Paused.Ticks = 0;
}

// Of a trade, only the first battler hit loses its combo.
void ResetInputOnHit(InputState& input, const std::vector<Hit>& hits)
{
    for (const Hit& hit : hits)
    {
        if (hit.HitReactionSetId < 0)
            continue;
        input.Battlers[hit.TargetId].ComboStep = 0;
        input.Battlers[hit.TargetId].SuperLength = 0;
        return;
    }
}

} // namespace

void InputUpdate::UpdateBeforeTick(
    BattleState& battle, const BattleSimulationDatabases& databases, const IBattleInputs& inputs)
{
    CoreState& core = battle.CoreState;
    SuperExecution& execution = battle.InputState.SuperExecution;
    const TickType phase = core.GlobalBattleState.GetNextUpdateTickType();
    const int tick = core.GlobalBattleState.GlobalTick;
    const ActingBattlers battlers(battle, databases);

    for (int id = 0; id < 2; ++id)
        InputBuffer::Add(battle.InputState.Battlers[id], tick, inputs.GetInput(tick, id));

    if (phase == TickType::Normal)
    {
        for (int id = 0; id < battlers.Count(); ++id)
            InputBuffer::Choose(battle.InputState.Battlers[id], tick);
        CheckSuperActivation(battle, battlers);
        for (int id = 0; id < battlers.Count(); ++id)
            InputNormalAndSpecialHandler::Update(battlers[id], tick);
    }
    if (phase >= TickType::Normal && phase <= TickType::SuperTime)
        for (int id = 0; id < battlers.Count(); ++id)
            Supers::EnqueueCards(battlers[id], tick, execution);

    const bool isEntering = core.GlobalBattleState.IsEnteringNewState();
    if (phase == TickType::KOFinish && isEntering)
        EnterKOFinish(core);
    if (phase == TickType::SuperTime && isEntering)
        core.Projectiles.clear();
    if (const int sourceId = core.GlobalBattleState.SuperTimeSourceId;
        phase == TickType::SuperTime && sourceId < battlers.Count())
    {
        const ActingBattler source = battlers[sourceId];
        if (isEntering)
            Supers::EnterSuperTime(source, execution);
        Supers::UpdateSequence(source, execution, databases.StateDatabase);
    }
}

void InputUpdate::UpdateAfterTick(
    BattleState& battle, const BattleSimulationDatabases& databases, const TempState& temp)
{
    ResetInputOnHit(battle.InputState, temp.Hits);

    const TickType phase = battle.CoreState.GlobalBattleState.GetNextUpdateTickType();
    const ActingBattlers battlers(battle, databases);
    for (int id = 0; id < battlers.Count(); ++id)
        ValidInputUpdate::Update(battlers[id], phase, battle.InputState.SuperExecution, databases.StateDatabase);
}

} // namespace ZUB
