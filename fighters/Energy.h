#pragma once

#include "platform/figure/Gltf.h"

namespace Art
{

// A ball of light: a white heart in rings of colour, from wherever one looks. Longer than wide, it draws a tail behind
// it.
Platform::GltfModel Energy(float size, float length);

} // namespace Art
