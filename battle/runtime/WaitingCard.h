#pragma once

#include "simulation/BattleConstants.h"
#include "simulation/GameInputActions.h"

#include <array>

namespace ZUB
{

class BattleModel;
struct BattlerInputState;

// The card, or the super, that the player asked for last. The battle forgets a press after a moment, which most blows
// outlast: so it is handed in again until the battler is free for it, or too much has happened since.
class WaitingCard
{
public:
    void Press(GameInputActions code, const BattleModel& battle, int player);
    // Anything but a card. Who dodges, or holds his guard for long, has thought better of it.
    void PressOther(GameInputActions code);

    // After each step of the battle. Returns what has to be handed in again now, or Invalid.
    GameInputActions Update(const BattleModel& battle, int player);

    // Invalid when nothing waits.
    GameInputActions Code() const { return IsInHand() ? _code : GameInputActions::Invalid; }

private:
    using Hand = std::array<int, BattleConstants::HandSize>; // places in the battler's deck

    void Look(const BattlerInputState& input, int tick);
    bool IsInHand() const;
    void Forget() { _code = GameInputActions::Invalid; }

    Hand _hand{};
    std::array<int, BattleConstants::HandSize> _dealtAt{}; // ticks

    GameInputActions _code = GameInputActions::Invalid;
    Hand _asked{}; // the hand as it was then
    int _askedAt = 0;
    bool _isUnderWay = false; // the battle hasn't seen the last press yet
    bool _isGuarding = false; // since then
};

} // namespace ZUB
