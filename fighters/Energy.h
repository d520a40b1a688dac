#pragma once

#include "platform/figure/Gltf.h"

namespace Art
{

// A ball of light: a white heart with rings of colour around it, seen from any side. A length above 1 adds a tail.
Platform::GltfModel Energy(float size, float length);

} // namespace Art
