#include "fighters/Energy.h"

#include "fighters/Sculptor.h"
#include "framework/look/Palette.h"
#include "platform/scene/Turning.h"

#include <cmath>
#include <numbers>

namespace Art
{

using namespace Platform;

namespace
{

struct Shell
{
    const char* name;
    Color color;
    float size;
    bool isOpen = true; // only the far side of the shell is drawn
};

void Add(GltfModel& model, const Shell& shell, float length)
{
    constexpr std::uint32_t k_rings = 14;
    constexpr std::uint32_t k_corners = 26;
    const auto first = static_cast<std::uint32_t>(model.vertices.size());
    for (std::uint32_t ring = 0; ring <= k_rings; ring++)
        for (std::uint32_t corner = 0; corner < k_corners; corner++)
        {
            const float down = std::numbers::pi_v<float> * static_cast<float>(ring) / k_rings;
            const float around = 2 * std::numbers::pi_v<float> * static_cast<float>(corner) / k_corners;
            const Vector3 way{std::sin(down) * std::sin(around), std::sin(down) * std::cos(around), std::cos(down)};
            SkinMesh::Vertex& vertex = model.vertices.emplace_back();
            vertex.position = Vector3{way.x, way.y, way.z < 0 ? way.z * length : way.z} * shell.size;
            vertex.normal = way;
            vertex.color = static_cast<std::uint8_t>(model.materials.size());
            vertex.ink = 0; // the outermost shell is the outline
        }
    const auto add = [&](std::uint32_t a, std::uint32_t b, std::uint32_t c) {
        model.indices.insert(
            model.indices.end(), {first + a, first + (shell.isOpen ? c : b), first + (shell.isOpen ? b : c)});
    };
    for (std::uint32_t ring = 0; ring < k_rings; ring++)
        for (std::uint32_t corner = 0; corner < k_corners; corner++)
        {
            const std::uint32_t next = (corner + 1) % k_corners;
            const std::uint32_t here = ring * k_corners;
            const std::uint32_t below = here + k_corners;
            if (ring > 0)
                add(here + corner, here + next, below + next);
            if (ring + 1 < k_rings)
                add(here + corner, below + next, below + corner);
        }
    model.materials.push_back({shell.name, shell.color, true});
}

} // namespace

// Around the white core, only the far sides of the shells are drawn, so that hands can reach in without visibly
// intersecting them.
GltfModel Energy(float size, float length)
{
    using namespace ZUB::Palette;
    GltfModel model = Sculptor().Finish();
    model.materials.clear();
    Add(model, {"Heart", bone, size * 0.56F, false}, length);
    Add(model, {"Glow", Hex(0xA9DBFF), size * 0.74F}, length);
    Add(model, {"Halo", sky, size}, length);
    Add(model, {"Line", ink, size + 0.014F}, length);
    return model;
}

} // namespace Art
