#pragma once

#include "views/entities/BlowWeight.h"

namespace ZUB
{

struct CoreState;
struct Hit;

// By how long the blow holds the fight and stuns: that follows from its level alone, not from the card's, and a guard
// takes some of it. The blow that ends the fight is heavy, whatever deals it.
BlowWeight WeightOf(const Hit& hit, const CoreState& state);
// From farther away than any arm, leg or blade reaches.
bool IsFromAfar(const Hit& hit, const CoreState& state);

} // namespace ZUB
