#pragma once

#include "platform/figure/Gltf.h"

namespace Art
{

// A ball of light: a white heart in rings of colour, from every side. A length above 1 draws it out into a tail.
Platform::GltfModel Energy(float size, float length);

} // namespace Art
