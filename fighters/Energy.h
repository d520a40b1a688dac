#pragma once

#include "platform/figure/Gltf.h"

namespace Art
{

// A ball of energy: a white core with coloured rings, at any viewing angle. A length above 1 adds a tail.
Platform::GltfModel Energy(float size, float length);

} // namespace Art
