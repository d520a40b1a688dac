#pragma once

namespace ZUB
{

class State;

// The total damage of a move's hits, at level 0.
struct MoveDamage
{
    int damage = 0;
    int hits = 0;

    // Of the state and all that follows from it: its projectiles, and the states that it goes on to.
    static MoveDamage Of(const State& state);
};

} // namespace ZUB
