#pragma once

#include "fighters/Bender.h"

namespace Art
{

// Clips are made on the usual body, but slim fighters have their arms nearer to the head, and stout ones more chest.
// Swings arms from their shoulders as far as it takes to go through nobody. Hands keep their turn.
void GiveArmsRoom(Bent& bent, const Bender& bender);

} // namespace Art
