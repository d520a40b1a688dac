#include "views/widgets/Plate.h"

#include "views/widgets/Area.h"
#include "views/widgets/Polygon.h"

namespace ZUB
{

using namespace Platform;

namespace
{

constexpr float k_gleam = 9; // height of the highlight

Polygon Shape(const Rect& rect, float lean, float cut)
{
    const auto [min, max] = rect;
    Polygon shape;
    if (cut > 0)
        shape = {{min.x, min.y}, {min.x, max.y - cut}, {min.x + cut, max.y},
                 {max.x, max.y}, {max.x, min.y + cut}, {max.x - cut, min.y}};
    else
        shape = {{min.x, min.y}, {min.x, max.y}, {max.x, max.y}, {max.x, min.y}};
    for (Vector2& corner : shape)
        corner.x += lean * (corner.y - rect.Centre().y);
    return shape;
}

Color Tinted(const Color& color, const Color& tint)
{
    return {color.r * tint.r, color.g * tint.g, color.b * tint.b, color.a * tint.a};
}

} // namespace

void Plate::SetStyle(const Style& style) { ChangeMesh(*this, _style, style); }

void Plate::OnEnable()
{
    Graphic::OnEnable();
    ChangeMesh(*this, _areaFill, AreaOf(Object()).panel);
}

void Plate::BuildMesh(Mesh& mesh, const MeshSpace& space)
{
    if (space.rect.Width() <= 0 || space.rect.Height() <= 0)
        return; // happens for a bar at zero: its edges have no length, so no direction
    const float pixel = 1 / space.scaleFactor;
    const Polygon shape = Shape(space.rect, _style.lean, _style.cut);
    const auto add = [&](const Polygon& polygon, const Color& color) {
        AddPolygon(mesh, polygon, Tinted(color, GetColor()), pixel);
    };

    add(Moved(shape, _style.shadow), _style.shadowColor);
    if (_style.lineWidth > 0)
        add(shape, _style.line);
    const Polygon face = Inset(shape, _style.lineWidth);
    add(face, _style.fill.value_or(_areaFill));
    const Vector2 gleamEdge{0, space.rect.max.y - _style.lineWidth - k_gleam};
    if (_style.gleam.a > 0)
        add(Cut(face, HalfPlane::At(gleamEdge, {0, 1})), _style.gleam);
}

} // namespace ZUB
