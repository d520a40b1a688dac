#pragma once

#include <optional>

namespace ZUB
{

struct CoreState;

// The closing pose of a battler who has won, or who has lost without being knocked out.
struct Ending
{
    bool hasWon = false;
    int tick = 0; // ticks since the pose began
};

// Empty while the battle goes on, after a draw, and for a battler who was knocked out.
std::optional<Ending> EndingOf(const CoreState& state, int battler);

} // namespace ZUB
