#include "battle/runtime/WaitingCard.h"

#include "simulation/BattleModel.h"
#include "simulation/BattleSimulationDatabases.h"
#include "simulation/InputBuffer.h"

#include <algorithm>

namespace ZUB
{
namespace
{

// In ticks.
constexpr int k_timeout = 90;        // timeout: longer than almost any move; after that, the player has other plans
constexpr int k_doubleTapTicks = 20; // a double tap isn't meant for the card that was drawn into the slot
constexpr int k_inputDelay = 3;      // from a press until the simulation reads it, as the settings have it by default

const BattlerInputState& InputOf(const BattleModel& battle, int player)
{
    return battle.BattleState().inputState.battlers.at(static_cast<std::size_t>(player));
}

int NextTick(const BattleModel& battle) { return battle.BattleState().coreState.globalBattleState.globalTick; }

// The deck positions of the cards that the code refers to right now. A card that is played alone is returned twice.
std::pair<int, int> CardsOf(GameInputActions code, const BattlerInputState& input)
{
    const int card = GetCardIndexFromInput(code);
    const auto [first, second] = IsSuper(code) ? GetCardIndexesFromSuperInput(code) : std::pair(card, card);
    return {input.cards[first], input.cards[second]};
}

bool IsPressed(const BattlerInputState& input, int nextTick, GameInputActions code)
{
    bool isPressed = false;
    InputBuffer::ForEachPress(
        input, nextTick - 1, [&](int, int, GameInputActions pressed) { isPressed |= pressed == code; });
    return isPressed;
}

// Whether the battler accepts the card by the time the simulation reads a press.
bool IsFreeInTime(const BattleModel& battle, int player, GameInputActions code)
{
    const CoreState& core = battle.BattleState().coreState;
    const auto& state = core.battlers.at(static_cast<std::size_t>(player)).state;
    const auto& keyframes = battle.Databases().stateDatabase.Item(state.stateId).keyframes;
    const ActionType type = IsSuper(code) ? ActionType::SuperActivation : ActionType::Special;
    const int tick = state.currentTick + k_inputDelay;
    return core.globalBattleState.tickType == TickType::Normal && tick >= state.hitStun &&
           std::any_of(keyframes.begin() + state.keyframeIndex, keyframes.end(), [&](const StateKeyframe& key) {
               return key.tick <= tick && HasAny(key.cancellableInto.actionType, type);
           });
}

} // namespace

void WaitingCard::Press(GameInputActions code, const BattleModel& battle, int player)
{
    const BattlerInputState& input = InputOf(battle, player);
    const int tick = NextTick(battle);
    const auto cards = CardsOf(code, input);
    const bool isDoubleTap = code == _code && cards != _cards && tick - _lastInHand < k_doubleTapTicks;
    if (isDoubleTap || !input.playableInput.Has(static_cast<int>(code)))
        return;
    Forget();
    _code = code;
    _cards = cards;
    _askedAt = _lastInHand = tick;
    _isPressPending = true;
}

void WaitingCard::PressOther(GameInputActions code)
{
    const bool isDodge = code >= GameInputActions::DodgeLeft && code <= GameInputActions::Backdash;
    // Every touch of the wheel starts with Guard. Only a guard that was held is followed by Idle.
    if (isDodge || (_isGuarding && code == GameInputActions::Idle))
        Forget();
    _isGuarding = code == GameInputActions::Guard;
}

void WaitingCard::Forget()
{
    _code = GameInputActions::Invalid;
    _isWaiting = _isGuarding = false;
}

GameInputActions WaitingCard::Update(const BattleModel& battle, int player)
{
    if (_code == GameInputActions::Invalid)
        return _code;
    const BattlerInputState& input = InputOf(battle, player);
    const int tick = NextTick(battle);
    if (CardsOf(_code, input) != _cards)
    {
        // Played. Another press would play the card that was drawn next, but a rollback may bring this one back.
        _isPressPending = _isWaiting = false;
        return GameInputActions::Invalid;
    }
    _lastInHand = tick;
    if (IsPressed(input, tick, _code))
    {
        _isWaiting = true;
        _isPressPending = false;
    }
    else if (tick - _askedAt > k_timeout || !input.playableInput.Has(static_cast<int>(_code)))
        Forget();
    // Any earlier, the press would wait in the buffer and could beat a guard, a dodge or a card chosen since.
    else if (!_isPressPending && !_isGuarding && IsFreeInTime(battle, player, _code))
    {
        _isPressPending = true;
        return _code;
    }
    return GameInputActions::Invalid;
}

} // namespace ZUB
