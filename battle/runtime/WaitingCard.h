#pragma once

#include "simulation/GameInputActions.h"

#include <utility>

namespace ZUB
{

class BattleModel;

// The card, or the super, that the player asked for last. The battle forgets a press after a moment, which most blows
// outlast: so it is handed in again until the battler is free for it, or too much has happened since.
class WaitingCard
{
public:
    void Press(GameInputActions code, const BattleModel& battle, int player);
    // Anything but a card. Who dodges, or holds his guard for long, has thought better of it.
    void PressOther(GameInputActions code);
    void Forget();

    // After each step of the battle. Returns what has to be handed in again now, or Invalid.
    GameInputActions Update(const BattleModel& battle, int player);

    // Invalid when nothing waits.
    GameInputActions Code() const { return _isWaiting ? _code : GameInputActions::Invalid; }

private:
    GameInputActions _code = GameInputActions::Invalid;
    std::pair<int, int> _cards; // their places in the deck
    int _askedAt = 0;           // ticks
    int _lastInHand = 0;

    bool _isUnderWay = false; // the battle hasn't seen the last press yet
    bool _isWaiting = false;  // it has seen one, and the card is still in the hand
    bool _isGuarding = false; // since it was asked for
};

} // namespace ZUB
