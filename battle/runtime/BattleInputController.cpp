#include "battle/runtime/BattleInputController.h"

#include "battle/content/IBattleSimulationModel.h"
#include "battle/runtime/BattleDefinitionModel.h"
#include "battle/runtime/BattleInputMessages.h"
#include "battle/runtime/BattleInputModel.h"
#include "framework/messaging/IMessageBusSubscriber.h"
#include "framework/screens/MessageModel.h"
#include "simulation/BattleConstants.h"
#include "simulation/BattleModel.h"
#include "simulation/BattleSimulationDatabases.h"
#include "simulation/CardHand.h"
#include "simulation/GameInputActions.h"

namespace ZUB
{
namespace
{

// In ticks. A press is buffered for this long, so stamina that recovers in that time can pay for the card.
constexpr int k_bufferStaminaRecover = 9;

// The local player's cards and stamina right now.
class Hand
{
public:
    Hand(const BattleModel& model, int player)
        : _databases(model.Databases()), _battler(_databases.battlerDatabase->Item(player)),
          _input(model.BattleState().inputState.battlers.at(static_cast<std::size_t>(player))),
          _stamina(model.BattleState().coreState.battlers.at(static_cast<std::size_t>(player)).stamina.value),
          _super(model.BattleState().inputState.superExecution)
    {}

    // Null for an empty slot.
    const CardData* Card(int position) const
    {
        const int id = GetCardInstance(_battler, _input, position).cardId;
        return id < 0 ? nullptr : &_databases.cardDatabase.Item(id);
    }
    const CardData* NewestOfSuper() const { return Card(_input.cards.length - _input.superLength); }

    bool IsInSuper() const { return _input.superLength > 0; }
    bool IsSuperClosed() const
    {
        return IsInSuper() &&
               (_input.superLength >= BattleConstants::QueueSize || _super.nextPreActionIndex >= _input.superLength);
    }

    bool CanPay(int cost, int recovering) const
    {
        return _stamina + recovering >= cost * BattleConstants::TicksPerStamina;
    }

private:
    const BattleSimulationDatabases& _databases;
    const BattlerData& _battler;
    const BattlerInputState& _input;
    const int _stamina;
    const SuperExecution& _super;
};

} // namespace

BattleInputController::BattleInputController(
    IBattleInputModel& battleInputModel, const IBattleDefinitionModel& battleDefinitionModel,
    const IBattleSimulationModel& battleSimulationModel, IMessageModel& messageModel, IMessageBusSubscriber& bus,
    std::function<void(int)> setLocalPlayerInput)
    : _battleInputModel(battleInputModel), _battleDefinitionModel(battleDefinitionModel),
      _battleSimulationModel(battleSimulationModel), _messageModel(messageModel),
      _setLocalPlayerInput(std::move(setLocalPlayerInput))
{
    _subscriptions.push_back(bus.Subscribe<BattleSimpleInputMessage>([this](const auto& message) {
        _waiting.PressOther(static_cast<GameInputActions>(message.input));
        _setLocalPlayerInput(message.input);
    }));
    _subscriptions.push_back(bus.Subscribe<BattleCardInputMessage>([this](const auto& message) {
        Play(static_cast<GameInputActions>(static_cast<int>(GameInputActions::Card0) + message.handIndex));
    }));
    _subscriptions.push_back(bus.Subscribe<BattleCardBeginDragInputMessage>([this](const auto& message) {
        // If a waiting card were played during the drag, the player might drop the card that replaces it.
        if (message.handIndex >= 0)
            _waiting.Forget();
        _battleInputModel.SetDraggingCardIndex(message.handIndex);
    }));
    _subscriptions.push_back(bus.Subscribe<BattleCardDragInputMessage>([this](const auto& message) {
        const auto input = GetSuperInputFromCardIndexes(message.initialHandIndex, message.finalHandIndex);
        if (input == GameInputActions::Invalid)
            return; // a card dropped on itself
        Play(input);
    }));
}

void BattleInputController::Play(GameInputActions code)
{
    Warn(code);
    _waiting.Press(code, *_battleSimulationModel.GetBattleModel(), _battleDefinitionModel.GetLocalPlayerIndex());
    _setLocalPlayerInput(static_cast<int>(code));
}

void BattleInputController::Update(int inputDelayFrames)
{
    const GameInputActions code = _waiting.Update(
        *_battleSimulationModel.GetBattleModel(), _battleDefinitionModel.GetLocalPlayerIndex(), inputDelayFrames);
    if (code != GameInputActions::Invalid)
        _setLocalPlayerInput(static_cast<int>(code));
    _battleInputModel.SetWaitingCard(_waiting.Code());
}

void BattleInputController::Warn(GameInputActions code) const
{
    if (IsCard(code))
        return WarnAboutCard(GetCardIndexFromInput(code));
    const auto [first, second] = GetCardIndexesFromSuperInput(code);
    WarnAboutSuper(first, second);
}

void BattleInputController::WarnAboutCard(int handIndex) const
{
    const Hand hand(*_battleSimulationModel.GetBattleModel(), _battleDefinitionModel.GetLocalPlayerIndex());
    if (hand.IsSuperClosed())
        return _messageModel.NewMessage(Messages::CantAddCardToSuper);
    const CardData* card = hand.Card(handIndex);
    if (!card)
        return;
    const CardData* newest = hand.IsInSuper() ? hand.NewestOfSuper() : nullptr;
    if (newest && newest->finalStanceId != card->initialStanceId)
        _messageModel.NewMessage(Messages::StancesDontMatch);
    else if (!hand.CanPay(card->cost, hand.IsInSuper() ? 0 : k_bufferStaminaRecover))
        _messageModel.NewMessage(Messages::NotEnoughStamina);
}

void BattleInputController::WarnAboutSuper(int firstHandIndex, int secondHandIndex) const
{
    const Hand hand(*_battleSimulationModel.GetBattleModel(), _battleDefinitionModel.GetLocalPlayerIndex());
    const CardData* first = hand.Card(firstHandIndex);
    const CardData* second = hand.Card(secondHandIndex);
    if (hand.IsInSuper() || !first || !second)
        return;
    if (first->finalStanceId != second->initialStanceId)
        _messageModel.NewMessage(Messages::StancesDontMatch);
    else if (!hand.CanPay(first->cost + second->cost, k_bufferStaminaRecover))
        _messageModel.NewMessage(Messages::NotEnoughStamina);
}

} // namespace ZUB
