#pragma once

namespace ZUB
{

// Both players' inputs by tick.
class IBattleInputs
{
public:
    virtual ~IBattleInputs() = default;

    // A GameInputActions code; anything else is no input.
    virtual int GetInput(int frame, int player) const = 0;

    // The first tick for which not every player's input is known.
    virtual int GetFirstUnconfirmedIndex() const = 0;
};

} // namespace ZUB
