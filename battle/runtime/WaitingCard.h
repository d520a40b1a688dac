#pragma once

#include "simulation/GameInputActions.h"

#include <utility>

namespace ZUB
{

class BattleModel;

// The card or super that the player pressed last. The simulation buffers a press for ten ticks only, less than most
// moves take, so this repeats it as soon as the battler can act, unless the press is out of date by then.
class WaitingCard
{
public:
    void Press(GameInputActions code, const BattleModel& battle, int player);
    // Any other press. A dodge, or releasing a guard that was held, cancels the waiting card.
    void PressOther(GameInputActions code);
    void Forget();

    // Call it after each step of the battle. Returns the input to press again now, or Invalid.
    GameInputActions Update(const BattleModel& battle, int player);

    // Invalid when nothing waits.
    GameInputActions Code() const { return _isWaiting ? _code : GameInputActions::Invalid; }

private:
    GameInputActions _code = GameInputActions::Invalid;
    std::pair<int, int> _cards; // their places in the deck
    int _askedAt = 0;           // ticks
    int _lastInHand = 0;

    bool _isPressPending = false; // the battle hasn't seen the last press yet
    bool _isWaiting = false;      // it has seen one, and the card is still in the hand
    bool _isGuarding = false;     // since it was asked for
};

} // namespace ZUB
