#pragma once

#include "fighters/Surface.h"

namespace Art
{

// Mesh decimation by edge collapses, as long as the surface stays within the error of where it was.
void Simplify(Surface& surface, float error);

} // namespace Art
