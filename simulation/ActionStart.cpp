#include "simulation/ActionStart.h"

#include "simulation/InputBuffer.h"

namespace ZUB
{
namespace
{

void StartAction(const ActingBattler& battler, const ActionData& action)
{
    EnterState(battler.core, action.stateId, action.level);
    battler.input.comboStep = 0;
    battler.input.superLength = 0;
}

void StartNextMainComboAction(const ActingBattler& battler)
{
    const int step = NextComboStep(battler.data, battler.input);
    StartAction(battler, battler.data.mainComboActions[step]);
    battler.input.comboStep = step + 1;
}

void Dodge(const ActingBattler& battler, bool isLeft)
{
    constexpr int k_width = BattleConstants::TicksPerDodgeStalingRecover;
    const int tier = DodgeTier(battler.core);
    const int most = (static_cast<int>(battler.data.dodgeActions.size()) - 1) * k_width;
    const DodgeActions& actions = battler.data.dodgeActions[tier];

    battler.core.dodgeStaling.value =
        std::min(tier * k_width + BattleConstants::InitialTicksPerDodgeStalingRecover, most);
    StartAction(battler, isLeft ? actions.dodgeLeftAction : actions.dodgeRightAction);
}

void PlaySpecial(const ActingBattler& battler, int slot)
{
    const CardInstanceData instance = battler.CardInstance(slot);
    const CardData& card = battler.Card(instance);
    battler.Pay(card.cost);
    StartAction(battler, {card.specialAction.stateId, instance.level});
    CardHand::Discard(battler.input, slot);
}

} // namespace

void InputNormalAndSpecialHandler::Update(const ActingBattler& battler, int tick)
{
    if (battler.input.chosenInputTick == -1)
        return;

    Statistics& statistics = battler.core.statistics;
    const auto count = [&](CommandType commandType, int& counter) {
        statistics.lastCommandType = commandType;
        ++counter;
    };
    const GameInputActions code = InputBuffer::Chosen(battler.input);
    switch (code)
    {
    case GameInputActions::Idle:
        StartAction(battler, battler.data.idleAction);
        statistics.lastCommandType = CommandType::None;
        break;
    case GameInputActions::Guard:
        StartAction(battler, battler.data.guardAction);
        statistics.lastCommandType = CommandType::None;
        break;
    case GameInputActions::DodgeLeft:
    case GameInputActions::DodgeRight:
        Dodge(battler, code == GameInputActions::DodgeLeft);
        count(CommandType::Movement, statistics.dodgeExecuted);
        break;
    case GameInputActions::Backdash:
        StartAction(battler, battler.data.backdashAction);
        count(CommandType::Movement, statistics.backdashExecuted);
        break;
    case GameInputActions::HomingDash:
        StartAction(battler, battler.data.homingDashAction);
        count(CommandType::Movement, statistics.homingDashExecuted);
        break;
    case GameInputActions::Normal:
        StartNextMainComboAction(battler);
        count(CommandType::Normal, statistics.normalExecuted);
        break;
    case GameInputActions::Card0:
    case GameInputActions::Card1:
    case GameInputActions::Card2:
    case GameInputActions::Card3:
        PlaySpecial(battler, GetCardIndexFromInput(code));
        count(CommandType::Special, statistics.specialExecuted);
        break;
    default: // a super: CheckSuperActivation has already started or ignored it
        break;
    }
    InputBuffer::UseChosen(battler.input, tick);
}

} // namespace ZUB
