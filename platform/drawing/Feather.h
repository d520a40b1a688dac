#pragma once

#include <cstddef>

namespace Platform
{

struct Mesh;

// Lets the leaning edges of a quad, the last one of the mesh, fade over a pixel: without that, pictures that are turned
// have jagged edges. Upright ones stay as sharp as they are.
void FeatherQuad(Mesh& mesh);

} // namespace Platform
