#pragma once

namespace ZUB
{

// Both players' inputs by tick.
class IBattleInputs
{
public:
    virtual ~IBattleInputs() = default;

    // Returns a GameInputActions code. Any other value counts as no input.
    virtual int GetInput(int frame, int player) const = 0;

    // The first tick for which not every player's input is known.
    virtual int GetFirstUnconfirmedIndex() const = 0;
};

} // namespace ZUB
