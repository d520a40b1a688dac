#include "battle/runtime/WaitingCard.h"

#include "simulation/BattleModel.h"
#include "simulation/InputBuffer.h"

#include <algorithm>
#include <utility>

namespace ZUB
{
namespace
{

// In ticks.
constexpr int k_patience = 90; // longer than almost any blow; whoever is held for so long has other plans by then
constexpr int k_unseen = 20;   // whoever taps twice doesn't mean the card that comes after

std::pair<int, int> SlotsOf(GameInputActions code)
{
    if (IsSuper(code))
        return GetCardIndexesFromSuperInput(code);
    const int slot = static_cast<int>(code) - static_cast<int>(GameInputActions::Card0);
    return {slot, slot};
}

bool IsPressed(const BattlerInputState& input, int nextTick, GameInputActions code)
{
    bool isPressed = false;
    InputBuffer::ForEachPress(
        input, nextTick - 1, [&](int, int, GameInputActions pressed) { isPressed |= pressed == code; });
    return isPressed;
}

const BattlerInputState& InputOf(const BattleModel& battle, int player)
{
    return battle.BattleState().inputState.battlers.at(static_cast<std::size_t>(player));
}

int NextTick(const BattleModel& battle) { return battle.BattleState().coreState.globalBattleState.globalTick; }

} // namespace

void WaitingCard::Look(const BattlerInputState& input, int tick)
{
    for (int i = 0; i < BattleConstants::HandSize; ++i)
    {
        const auto slot = static_cast<std::size_t>(i);
        const int card = i < input.cards.length ? input.cards[i] : -1;
        if (_hand[slot] != card)
            _dealtAt[slot] = tick;
        _hand[slot] = card;
    }
}

bool WaitingCard::IsInHand() const
{
    if (_code == GameInputActions::Invalid)
        return false;
    const auto [first, second] = SlotsOf(_code);
    const auto isThere = [&](int slot) {
        return _hand[static_cast<std::size_t>(slot)] == _asked[static_cast<std::size_t>(slot)];
    };
    return isThere(first) && isThere(second);
}

void WaitingCard::Press(GameInputActions code, const BattleModel& battle, int player)
{
    const BattlerInputState& input = InputOf(battle, player);
    const int tick = NextTick(battle);
    const auto [first, second] = SlotsOf(code);
    const int dealtAt = std::max(_dealtAt[static_cast<std::size_t>(first)], _dealtAt[static_cast<std::size_t>(second)]);
    if (!input.playableInput.Has(static_cast<int>(code)) || tick - dealtAt < k_unseen)
        return;
    _code = code;
    _asked = _hand;
    _askedAt = tick;
    _isUnderWay = true;
    _isGuarding = false;
}

void WaitingCard::PressOther(GameInputActions code)
{
    const bool isDodge = code >= GameInputActions::DodgeLeft && code <= GameInputActions::Backdash;
    // Each touch of the wheel begins with a guard. Only one that was held ends with nothing else.
    if (isDodge || (_isGuarding && code == GameInputActions::Idle))
        Forget();
    _isGuarding = code == GameInputActions::Guard;
}

GameInputActions WaitingCard::Update(const BattleModel& battle, int player)
{
    const BattlerInputState& input = InputOf(battle, player);
    const int tick = NextTick(battle);
    Look(input, tick);
    if (_code == GameInputActions::Invalid)
        return _code;
    if (tick - _askedAt > k_patience)
        Forget();
    // Once it has been played, another press would mean the card that came after. But a rollback may put it back.
    if (!IsInHand() || IsPressed(input, tick, _code))
        _isUnderWay = false;
    else if (!input.playableInput.Has(static_cast<int>(_code)))
        Forget();
    else if (!_isUnderWay && !_isGuarding)
    {
        _isUnderWay = true;
        return _code;
    }
    return GameInputActions::Invalid;
}

} // namespace ZUB
