#pragma once

#include <cstddef>

namespace Platform
{

struct Mesh;

// Anti-aliases the mesh's last quad: its slanted edges fade out over a pixel, so that rotated pictures have no jagged
// edges. Horizontal and vertical edges stay sharp.
void FeatherQuad(Mesh& mesh);

} // namespace Platform
