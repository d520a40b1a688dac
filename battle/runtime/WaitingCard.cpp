#include "battle/runtime/WaitingCard.h"

#include "simulation/BattleModel.h"
#include "simulation/BattleSimulationDatabases.h"
#include "simulation/InputBuffer.h"

#include <algorithm>

namespace ZUB
{
namespace
{

// Durations in ticks.
constexpr int k_timeout = 90;        // longer than almost any move; later, the player no longer expects the card
constexpr int k_doubleTapTicks = 20; // a second tap this soon isn't meant for the card that has just been drawn

const BattlerInputState& InputOf(const BattleModel& battle, int player)
{
    return battle.BattleState().inputState.battlers.at(static_cast<std::size_t>(player));
}

int NextTick(const BattleModel& battle) { return battle.BattleState().coreState.globalBattleState.globalTick; }

// The deck indices of the cards that the input code would play right now. For a single card, both are the same.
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

// Whether the battler will be able to play the card in this many ticks, if nothing happens in the meantime.
bool IsFreeIn(int ticks, const BattleModel& battle, int player, GameInputActions code)
{
    const CoreState& core = battle.BattleState().coreState;
    const auto& state = core.battlers.at(static_cast<std::size_t>(player)).state;
    const auto& keyframes = battle.Databases().stateDatabase.Item(state.stateId).keyframes;
    const ActionType type = IsSuper(code) ? ActionType::SuperActivation : ActionType::Special;
    const int tick = state.currentTick + ticks;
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
    // Any touch of the wheel sends Guard first, so Guard alone doesn't cancel the card. Idle does, because it only
    // follows a guard that was held.
    if (isDodge || (_isGuarding && code == GameInputActions::Idle))
        Forget();
    _isGuarding = code == GameInputActions::Guard;
}

void WaitingCard::Forget()
{
    _code = GameInputActions::Invalid;
    _isWaiting = _isGuarding = false;
}

GameInputActions WaitingCard::Update(const BattleModel& battle, int player, int inputDelay)
{
    if (_code == GameInputActions::Invalid)
        return _code;
    const BattlerInputState& input = InputOf(battle, player);
    const int tick = NextTick(battle);
    if (CardsOf(_code, input) != _cards)
    {
        // The card was played, and another press would play its replacement. _code is kept, because a rollback
        // may bring the card back.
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
    // Presses only when the battler is about to be free. Earlier, the press would wait in the simulation's buffer, and
    // could win over a guard, a dodge or another card that the player chooses in the meantime.
    else if (!_isPressPending && !_isGuarding && IsFreeIn(inputDelay, battle, player, _code))
    {
        _isPressPending = true;
        return _code;
    }
    return GameInputActions::Invalid;
}

} // namespace ZUB
