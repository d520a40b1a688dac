#pragma once

#include "views/entities/BlowWeight.h"

namespace ZUB
{

struct CoreState;
struct Hit;

// By the blow's hit pause, which depends on its level, not on the card's, and is shorter against a guard. The blow that
// ends the fight is always heavy.
BlowWeight WeightOf(const Hit& hit, const CoreState& state);
// Whether it came from beyond the reach of any arm, leg or blade.
bool IsFromAfar(const Hit& hit, const CoreState& state);

} // namespace ZUB
