#include "fighters/Brush.h"

#include <algorithm>
#include <cmath>

namespace Art
{

using namespace Platform;

void AddLine(GltfModel& model, std::span<const Knot> knots, const Brush& brush)
{
    const auto first = static_cast<std::uint32_t>(model.vertices.size());
    for (std::size_t i = 0; i < knots.size(); i++)
    {
        const float t = static_cast<float>(i) / static_cast<float>(knots.size() - 1);
        const float thick = std::max(2 * std::sqrt(t * (1 - t)), brush.blunt);
        for (const float edge : {-0.5F, 0.5F})
        {
            SkinMesh::Vertex vertex = knots[i].vertex;
            vertex.position = vertex.position + knots[i].across * (edge * brush.width * thick);
            vertex.color = brush.color;
            vertex.ink = vertex.girth = 0;
            vertex.glow = brush.glow;
            model.vertices.push_back(vertex);
        }
    }
    for (std::uint32_t i = 0; i + 1 < knots.size(); i++)
    {
        const std::uint32_t a = first + 2 * i;
        model.indices.insert(model.indices.end(), {a, a + 2, a + 1, a + 1, a + 2, a + 3});
    }
}

} // namespace Art
