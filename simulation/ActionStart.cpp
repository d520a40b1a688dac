#include "simulation/ActionStart.h"

#include "simulation/InputBuffer.h"

namespace ZUB
{
namespace
{

void StartAction(const ActingBattler& battler, const ActionData& action)
{
    EnterState(battler.Core, action.StateId, action.Level);
    battler.Input.ComboStep = 0;
    battler.Input.SuperLength = 0;
}

void StartNextMainComboAction(const ActingBattler& battler)
{
    const int step = NextComboStep(battler.Data, battler.Input);
    StartAction(battler, battler.Data.MainComboActions[step]);
    battler.Input.ComboStep = step + 1;
}

void Dodge(const ActingBattler& battler, bool isLeft)
{
    constexpr int k_width = BattleConstants::TicksPerDodgeStalingRecover;
    const int tier = DodgeTier(battler.Core);
    const int most = (static_cast<int>(battler.Data.DodgeActions.size()) - 1) * k_width;
    const DodgeActions& actions = battler.Data.DodgeActions[tier];

    battler.Core.DodgeStaling.Value =
        std::min(tier * k_width + BattleConstants::InitialTicksPerDodgeStalingRecover, most);
    StartAction(battler, isLeft ? actions.DodgeLeftAction : actions.DodgeRightAction);
}

void PlaySpecial(const ActingBattler& battler, int slot)
{
    const CardInstanceData instance = battler.CardInstance(slot);
    const CardData& card = battler.Card(instance);
    battler.Pay(card.Cost);
    StartAction(battler, {card.SpecialAction.StateId, instance.Level});
    CardHand::Discard(battler.Input, slot);
}

} // namespace

void InputNormalAndSpecialHandler::Update(const ActingBattler& battler, int tick)
{
    if (battler.Input.ChosenInputTick == -1)
        return;

    Statistics& statistics = battler.Core.Statistics;
    const auto count = [&](CommandType commandType, int& counter) {
        statistics.LastCommandType = commandType;
        ++counter;
    };
    const GameInputActions code = InputBuffer::Chosen(battler.Input);
    switch (code)
    {
    case GameInputActions::Idle:
        StartAction(battler, battler.Data.IdleAction);
        statistics.LastCommandType = CommandType::None;
        break;
    case GameInputActions::Guard:
        StartAction(battler, battler.Data.GuardAction);
        statistics.LastCommandType = CommandType::None;
        break;
    case GameInputActions::DodgeLeft:
    case GameInputActions::DodgeRight:
        Dodge(battler, code == GameInputActions::DodgeLeft);
        count(CommandType::Movement, statistics.DodgeExecuted);
        break;
    case GameInputActions::Backdash:
        StartAction(battler, battler.Data.BackdashAction);
        count(CommandType::Movement, statistics.BackdashExecuted);
        break;
    case GameInputActions::HomingDash:
        StartAction(battler, battler.Data.HomingDashAction);
        count(CommandType::Movement, statistics.HomingDashExecuted);
        break;
    case GameInputActions::Normal:
        StartNextMainComboAction(battler);
        count(CommandType::Normal, statistics.NormalExecuted);
        break;
    case GameInputActions::Card0:
    case GameInputActions::Card1:
    case GameInputActions::Card2:
    case GameInputActions::Card3:
        PlaySpecial(battler, static_cast<int>(code) - static_cast<int>(GameInputActions::Card0));
        count(CommandType::Special, statistics.SpecialExecuted);
        break;
    default: // a super, which has started by now or never will
        break;
    }
    InputBuffer::UseChosen(battler.Input, tick);
}

} // namespace ZUB
