#pragma once

namespace ZUB
{

class State;

// The total damage of a move's hits, at level 0.
struct MoveDamage
{
    int damage = 0;
    int hits = 0;

    // The damage of the state and of everything that follows from it: its projectiles, and the states after it.
    static MoveDamage Of(const State& state);
};

} // namespace ZUB
