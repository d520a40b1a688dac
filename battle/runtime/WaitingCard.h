#pragma once

#include "simulation/GameInputActions.h"

#include <utility>

namespace ZUB
{

class BattleModel;

// The card or super that the player pressed last. The simulation buffers a press for only ten ticks, less than most
// moves take, so this repeats the press as soon as the battler can act, unless it has expired or been cancelled.
class WaitingCard
{
public:
    void Press(GameInputActions code, const BattleModel& battle, int player);
    // Call it for all other presses. A dodge cancels the waiting card, and so does the release of a held guard.
    void PressOther(GameInputActions code);
    void Forget();

    // Call it after each step of the battle. Returns the input to press again now, or Invalid. The simulation reads a
    // press `inputDelay` ticks later.
    GameInputActions Update(const BattleModel& battle, int player, int inputDelay);

    // Invalid when nothing waits.
    GameInputActions Code() const { return _isWaiting ? _code : GameInputActions::Invalid; }

private:
    GameInputActions _code = GameInputActions::Invalid;
    std::pair<int, int> _cards; // deck indices of the cards that _code plays
    int _askedAt = 0;           // the tick of the player's press
    int _lastInHand = 0;        // the last tick in which these cards were in the hand

    bool _isPressPending = false; // the battle hasn't seen the last press yet
    bool _isWaiting = false;      // the battle has seen a press, but the card is still in the hand
    bool _isGuarding = false;     // the player's latest press is Guard
};

} // namespace ZUB
