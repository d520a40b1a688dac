#include "views/elements/StanceBand.h"

#include "views/widgets/Polygon.h"
#include "views/widgets/Style.h"

namespace ZUB
{

using namespace Platform;

namespace
{

constexpr float k_height = 36;
constexpr float k_line = 7;

Polygon Leaning(Vector2 centre, Vector2 size)
{
    const Vector2 half = size / 2;
    const float lean = k_lean * half.y;
    return {
        centre + Vector2{lean - half.x, half.y}, centre + Vector2{lean + half.x, half.y},
        centre + Vector2{half.x - lean, -half.y}, centre + Vector2{-half.x - lean, -half.y}};
}

// Draws a shape in one colour, `color`, and its part below `height` in another, `shade`.
void AddShaded(Mesh& mesh, const Polygon& shape, const Color& color, const Color& shade, float height, float pixel)
{
    AddPolygon(mesh, shape, color, pixel);
    AddPolygon(mesh, Cut(shape, HalfPlane::At({0, height}, {0, -1})), shade, pixel);
}

} // namespace

void StanceBand::Set(std::size_t end, const StanceViewData& stance)
{
    ChangeMesh(
        *this, _inks.at(end),
        Inks{stance.color, stance.colorGradient, stance.innerColor, stance.innerColorGradient, stance.raysColor});
}

void StanceBand::BuildMesh(Mesh& mesh, const MeshSpace& space)
{
    const Rect& rect = space.rect;
    const float pixel = 1 / space.scaleFactor;
    const Vector2 centre = (rect.min + rect.max) / 2;
    const float half = rect.Width() / 2;
    const auto along = [&](float x) { return centre + Vector2{x, 0}; };

    if (_inks == std::array<Inks, 2>())
        return;
    AddPolygon(mesh, Leaning(centre, {rect.Width(), k_height + 2 * k_line}), Palette::ink, pixel);
    for (const std::size_t end : {0, 1})
    {
        const Inks& inks = _inks.at(end);
        const float side = end == 0 ? -1 : 1;
        if (inks.band.a <= 0)
            continue;
        AddShaded(
            mesh, Leaning(along(side * half / 2), {half, k_height}), inks.band, inks.bandShade,
            centre.y - k_height * 0.2F, pixel);
        const Polygon patch = Leaning(along(side * (half - k_patch / 2)), {k_patch, k_patch});
        AddPolygon(mesh, patch, Palette::ink, pixel);
        AddShaded(mesh, Inset(patch, k_line), inks.patch, inks.patchShade, centre.y - k_patch / 2 + k_line + 8, pixel);
    }
    // Arrows from the initial to the final stance.
    constexpr Vector2 k_wing{11, 12};
    for (const float x : {-30.0F, 0.0F, 30.0F})
    {
        const Vector2 back = along(x - k_wing.x), middle = along(x), front = along(x + k_wing.x);
        const Vector2 up{0, k_wing.y}, seam{0, pixel};
        AddPolygon(mesh, {back + up, middle + up, front, middle}, _inks[0].arrows, pixel);
        AddPolygon(mesh, {middle + seam, front + seam, middle - up, back - up}, _inks[0].arrows, pixel);
    }
}

} // namespace ZUB
