#pragma once

#include <optional>

namespace ZUB
{

struct CoreState;

// How a battler shows that he has won, or that he has lost on his feet.
struct Ending
{
    bool hasWon = false;
    int tick = 0; // since he began to
};

// None while the battle goes on, after a draw, and for who lies on the ground.
std::optional<Ending> EndingOf(const CoreState& state, int battler);

} // namespace ZUB
