#pragma once

#include "fighters/Surface.h"

namespace Art
{

// Merges triangles as long as the surface stays within the error of where it was.
void Simplify(Surface& surface, float error);

} // namespace Art
