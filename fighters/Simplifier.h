#pragma once

#include "fighters/Surface.h"

namespace Art
{

// Mesh decimation by edge collapses, as long as the surface moves by less than about `error` metres.
void Simplify(Surface& surface, float error);

} // namespace Art
