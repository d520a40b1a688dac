#pragma once

#include "views/entities/BlowWeight.h"

namespace ZUB
{

struct CoreState;
struct Hit;

// A hit's weight follows from its hit pause, which depends on the blow's level, not on the card's, and is shorter if
// the blow is blocked. The blow that ends the fight is always heavy.
BlowWeight WeightOf(const Hit& hit, const CoreState& state);
// Whether the attacker is beyond the reach of any arm, leg or blade.
bool IsFromAfar(const Hit& hit, const CoreState& state);

} // namespace ZUB
