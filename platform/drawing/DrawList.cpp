#include "platform/drawing/DrawList.h"

#include "platform/drawing/Feather.h"
#include "platform/drawing/Graphic.h"
#include "platform/pictures/Atlas.h"
#include "platform/pictures/Material.h"
#include "platform/pictures/Texture.h"

#include <algorithm>
#include <cmath>

namespace Platform
{
namespace
{

constexpr Color k_unmixed{0, 0, 0, 0};

std::array<Vector2, 4> CornersOf(const Rect& rect, const Matrix& toWorld)
{
    return {
        toWorld.Point(rect.min).XY(), toWorld.Point(Vector2{rect.min.x, rect.max.y}).XY(), toWorld.Point(rect.max).XY(),
        toWorld.Point(Vector2{rect.max.x, rect.min.y}).XY()};
}

// The edges of a quad, as half-planes whose depths are in pixels. Empty if the quad has no area.
std::vector<HalfPlane> SidesOf(const std::array<Vector2, 4>& corners)
{
    const Vector2 across = corners[2] - corners[0];
    const Vector2 along = corners[3] - corners[1];
    const float area = along.x * across.y - along.y * across.x; // twice the area; negative if mirrored
    if (std::abs(area) < 1e-3F)
        return {};
    std::vector<HalfPlane> sides;
    for (std::size_t i = 0; i < 4; ++i)
    {
        const Vector2 edge = corners[(i + 1) % 4] - corners[i];
        const float scale = (area > 0 ? 1.0F : -1.0F) / std::max(Length(edge), 1e-6F);
        sides.push_back(HalfPlane::At(corners[i], Vector2{edge.y, -edge.x} * scale));
    }
    return sides;
}

const Mask* ShapeMaskOf(const SceneObject& object)
{
    const auto* mask = static_cast<const Mask*>(object.Find(Role::Mask));
    return mask && mask->IsEnabled() && mask->UsesShape() ? mask : nullptr;
}

bool IsTransparent(const Vertex& vertex) { return vertex.color.a == 0 && vertex.channels[1].w <= 0; }

using Shading = DrawList::Call::Shading;

Shading ShadingOf(const Graphic& graphic, const Mesh& mesh)
{
    if (graphic.MixColor().a > 0)
        return Shading::Mixed;
    if (std::ranges::any_of(
            mesh.vertices, [](const Vertex& vertex) { return vertex.channels[2].x != 0 || vertex.channels[2].y != 0; }))
        return Shading::Gradient;
    const Sprite& white = Atlas::Shared().White();
    const Rect uv = white.UV();
    const auto isWhite = [&](const Vertex& vertex) {
        const Vector4& place = vertex.channels[0];
        return place.z == white.layer && place.x >= uv.min.x && place.x <= uv.max.x && place.y >= uv.min.y &&
               place.y <= uv.max.y;
    };
    return !graphic.GetTexture() && std::ranges::all_of(mesh.vertices, isWhite) ? Shading::Plain : Shading::Picture;
}

ColorBytes Tinted(ColorBytes color, const Color& tint)
{
    const auto part = [](std::uint8_t own, float factor) {
        return static_cast<std::uint8_t>(static_cast<float>(own) * std::clamp(factor, 0.0F, 1.0F) + 0.5F);
    };
    return {part(color.r, tint.r), part(color.g, tint.g), part(color.b, tint.b), color.a};
}

} // namespace

void DrawList::Build(const VisibleGraphics& graphics, Vector2 screenSize)
{
    _mesh.Clear();
    _calls.clear();
    _countBehindStage = 0;
    _parts.clear();
    _countPartsBehindStage = 0;
    _shapes.clear();
    _areas.assign(graphics.ClipRegions().size(), {});
    _screen.sides = SidesOf(CornersOf({{}, screenSize}, {}));
    _screenSize = screenSize;
    _builtMeshes = 0;

    const std::size_t first = FirstSeen(graphics);
    _hidesStage = first > 0 && first >= graphics.CountBehindStage();
    for (std::size_t i = first; i < graphics.Entries().size(); ++i)
    {
        const Entry& entry = graphics.Entries()[i];
        if (i == graphics.CountBehindStage())
        {
            _countBehindStage = _calls.size();
            _countPartsBehindStage = _parts.size();
        }
        const Area& area = AreaOf(entry.cut, graphics);
        const Mask* shapeMask = ShapeMaskOf(*entry.object);
        const Mesh* mesh = entry.alpha > 0 || shapeMask ? MeshOf(entry, area) : nullptr;
        if (mesh && entry.alpha > 0 && !(shapeMask && !shapeMask->ShowsShape()))
        {
            Call call = Append(entry, *mesh, area, entry.alpha);
            if (call.indexCount > 0)
                call.bounds = _parts.emplace_back(PartOf(call, area)).area;
            AddCalls(std::move(call));
        }
        if (shapeMask)
            AddShape(entry, mesh, area, graphics);
    }
    if (graphics.CountBehindStage() == graphics.Entries().size())
    {
        _countBehindStage = _calls.size();
        _countPartsBehindStage = _parts.size();
    }
}

// The index of the topmost graphic that covers the screen: what is behind it isn't drawn. 0 if there is none.
std::size_t DrawList::FirstSeen(const VisibleGraphics& graphics) const
{
    constexpr float k_tolerance = 0.5F; // pixels
    const std::array<Vector2, 4> screen = CornersOf({{}, _screenSize}, {});
    for (std::size_t i = graphics.Entries().size(); i-- > 0;)
    {
        const Entry& entry = graphics.Entries()[i];
        if (entry.alpha < 1 || entry.cut != VisibleGraphics::k_none ||
            !static_cast<const Graphic&>(*entry.graphic).IsOpaque() || ShapeMaskOf(*entry.object))
            continue;
        const std::vector<HalfPlane> sides = SidesOf(CornersOf(entry.rect, entry.toWorld));
        const auto isWithin = [&](const HalfPlane& side) {
            return std::ranges::all_of(screen, [&](Vector2 corner) { return side.Depth(corner) > -k_tolerance; });
        };
        if (!sides.empty() && std::ranges::all_of(sides, isWithin))
            return i;
    }
    return 0;
}

// Computes the area on first use. Relies on the shapes of the mask and its outer masks, which exist by then, because
// masks come before the graphics that they clip.
const DrawList::Area& DrawList::AreaOf(int cut, const VisibleGraphics& graphics)
{
    if (cut == VisibleGraphics::k_none)
        return _screen;
    Area& area = _areas[static_cast<std::size_t>(cut)];
    if (area.isKnown)
        return area;

    const VisibleGraphics::ClipRegion& mask = graphics.ClipRegions()[static_cast<std::size_t>(cut)];
    const Area& around = AreaOf(mask.parent, graphics);
    area.isKnown = true;
    area.isEmpty |= around.isEmpty;
    area.sides = around.sides;
    if (area.shape != k_none)
        return area;
    area.shape = around.shape;
    const std::vector<HalfPlane> sides = SidesOf(CornersOf(mask.rect, mask.toWorld));
    area.sides.insert(area.sides.end(), sides.begin(), sides.end());
    area.isEmpty |= sides.empty();
    return area;
}

bool DrawList::IsOutside(const Rect& rect, const Matrix& toWorld, const Area& area, float reach)
{
    _crossed.clear();
    const std::array<Vector2, 4> corners = CornersOf(rect, toWorld);
    for (const HalfPlane& side : area.sides)
    {
        const auto [least, most] = std::minmax(
            {side.Depth(corners[0]), side.Depth(corners[1]), side.Depth(corners[2]), side.Depth(corners[3])});
        if (most <= -reach)
            return true;
        if (least < 0)
            _crossed.push_back(side);
    }
    return area.isEmpty;
}

const Mesh* DrawList::MeshOf(const Entry& entry, const Area& area)
{
    auto& graphic = static_cast<Graphic&>(*entry.graphic);
    const MeshSpace space{entry.rect, entry.scaleFactor, entry.pixelsPerUnit};
    if (!graphic.HasMeshFor(space))
    {
        // Effects and long texts may overflow their rectangles, but hardly by more than a screen.
        if (IsOutside(entry.rect, entry.toWorld, area, std::max(_screenSize.x, _screenSize.y)))
            return nullptr;
        ++_builtMeshes;
    }
    const Mesh& mesh = graphic.MeshFor(space, entry.alpha);
    return mesh.indices.empty() || IsOutside(graphic.MeshBounds(), entry.toWorld, area, 0) ? nullptr : &mesh;
}

// The returned call has no indices if nothing is visible.
DrawList::Call DrawList::Append(const Entry& entry, const Mesh& mesh, const Area& area, float alpha)
{
    const auto& graphic = static_cast<const Graphic&>(*entry.graphic);
    Call call{graphic.GetTexture(), graphic.GetMaterial()};
    if (!call.texture)
        call.texture = Atlas::Shared().GetTexture();
    if (!call.material && std::ranges::all_of(mesh.vertices, IsTransparent))
        return call; // a transparent graphic isn't drawn: it only takes touches

    const Shape* shape = area.shape == k_none ? nullptr : &_shapes[static_cast<std::size_t>(area.shape)];
    const auto shapeLayer = shape ? static_cast<float>(shape->layer) : 0.0F;
    call.shapeGroup = shape ? shape->group : k_none;
    call.firstIndex = _mesh.indices.size();

    const Color& mix = graphic.MixColor();
    call.shading = ShadingOf(graphic, mesh);
    const auto firstVertex = static_cast<std::uint32_t>(_mesh.vertices.size());
    _mesh.vertices.insert(_mesh.vertices.end(), mesh.vertices.begin(), mesh.vertices.end());
    for (auto vertex = _mesh.vertices.begin() + firstVertex; vertex != _mesh.vertices.end(); ++vertex)
    {
        vertex->position = entry.toWorld.Point(vertex->position);
        vertex->color.a = static_cast<std::uint8_t>(static_cast<float>(vertex->color.a) * alpha + 0.5F);
        vertex->channels[0].w = shapeLayer;
        if (mix != k_unmixed)
            vertex->channels[3] = {mix.r, mix.g, mix.b, mix.a};
    }
    if (entry.tint != Color{1, 1, 1, 1})
        std::for_each(_mesh.vertices.begin() + firstVertex, _mesh.vertices.end(), [&tint = entry.tint](Vertex& vertex) {
            vertex.color = Tinted(vertex.color, tint);
            Vector4& gradient = vertex.channels[1];
            gradient = {gradient.x * tint.r, gradient.y * tint.g, gradient.z * tint.b, gradient.w};
            Vector4& mixed = vertex.channels[3];
            mixed = {mixed.x * tint.r, mixed.y * tint.g, mixed.z * tint.b, mixed.w};
        });
    for (const std::uint32_t index : mesh.indices)
        _mesh.indices.push_back(firstVertex + index);

    if (mesh.vertices.size() == 4 && mesh.indices.size() == 6)
        FeatherQuad(_mesh);
    if (&area != &_screen)
        for (const HalfPlane& side : _crossed)
            Clip(_mesh, side, call.firstIndex);
    call.indexCount = _mesh.indices.size() - call.firstIndex;
    return call;
}

PicturePart DrawList::PartOf(const Call& call, const Area& area) const
{
    const auto indices = std::span(_mesh.indices).subspan(call.firstIndex, call.indexCount);
    const auto [first, last] = std::ranges::minmax(indices);
    const Vector2 corner = _mesh.vertices[first].position.XY();
    PicturePart part{{corner, corner}, area.shape == k_none ? 0 : _shapes[static_cast<std::size_t>(area.shape)].look};
    for (const std::uint32_t index : indices)
    {
        const Vector3 place = _mesh.vertices[index].position;
        part.area.min = {std::min(part.area.min.x, place.x), std::min(part.area.min.y, place.y)};
        part.area.max = {std::max(part.area.max.x, place.x), std::max(part.area.max.y, place.y)};
        part.look = part.look * 31 + (index - first);
    }
    part.look = HashOf(std::as_bytes(std::span(_mesh.vertices).subspan(first, last - first + 1)), part.look);
    part.look = HashOf(call.texture.get(), part.look + call.texture->Revision());
    return call.material ? PicturePart{part.area, HashOf(call.material.get(), part.look + call.material->Revision())}
                         : part;
}

// Splits a large call into solid and other triangles, because solid ones are drawn faster, without blending.
void DrawList::AddCalls(Call call)
{
    if (call.shading != Call::Shading::Plain || call.material || call.shapeGroup != k_none || !IsLarge(call))
        return AddCall(std::move(call));

    const auto isSolid = [this](std::size_t triangle) {
        const auto color = [&](std::size_t corner) { return _mesh.vertices[_mesh.indices[triangle + corner]].color; };
        return color(0).a == 255 && color(0) == color(1) && color(0) == color(2);
    };
    const std::size_t end = call.firstIndex + call.indexCount;
    for (std::size_t first = call.firstIndex; first < end;)
    {
        Call part = call;
        part.firstIndex = first;
        part.shading = isSolid(first) ? Call::Shading::Solid : Call::Shading::Plain;
        while (first < end && isSolid(first) == (part.shading == Call::Shading::Solid))
            first += 3;
        part.indexCount = first - part.firstIndex;
        AddCall(std::move(part));
    }
}

void DrawList::AddCall(Call call)
{
    if (call.indexCount == 0)
        return;
    if (_calls.size() > _countBehindStage)
    {
        Call& last = _calls.back();
        if (last.texture == call.texture && last.material == call.material && last.shapeGroup == call.shapeGroup &&
            last.firstIndex + last.indexCount == call.firstIndex &&
            // A large area that a cheaper shader can draw is worth a call of its own.
            (last.shading == call.shading || !IsLarge(last.shading < call.shading ? last : call)))
        {
            last.indexCount += call.indexCount;
            last.bounds = Union(last.bounds, call.bounds);
            last.shading = std::max(last.shading, call.shading);
            return;
        }
    }
    _calls.push_back(std::move(call));
}

bool DrawList::IsLarge(const Call& call) const
{
    float area = 0; // twice the triangles' total area
    for (std::size_t i = call.firstIndex; i + 2 < call.firstIndex + call.indexCount; i += 3)
    {
        const auto corner = [&](std::size_t index) { return _mesh.vertices[_mesh.indices[index]].position.XY(); };
        const Vector2 side = corner(i + 1) - corner(i);
        const Vector2 other = corner(i + 2) - corner(i);
        area += std::abs(side.x * other.y - side.y * other.x);
    }
    constexpr float k_large = 80 * 80; // pixels
    return area > 2 * k_large;
}

void DrawList::AddShape(const Entry& entry, const Mesh* mesh, const Area& area, const VisibleGraphics& graphics)
{
    const auto cut = std::ranges::find(graphics.ClipRegions(), entry.object, &VisibleGraphics::ClipRegion::object);
    if (cut == graphics.ClipRegions().end())
        return;
    Area& inside = _areas[static_cast<std::size_t>(cut - graphics.ClipRegions().begin())];
    inside.shape = static_cast<int>(_shapes.size());

    Shape shape;
    if (mesh)
        shape.call = Append(entry, *mesh, area, 1); // a CanvasGroup fades the clipped graphics, not the mask
    if (shape.call.indexCount == 0)
    {
        inside.isEmpty = true;
        inside.shape = k_none;
        return;
    }
    if (area.shape != k_none)
        shape.group = 1 - _shapes[static_cast<std::size_t>(area.shape)].group;

    const auto corners = CornersOf(static_cast<const Graphic&>(*entry.graphic).MeshBounds(), entry.toWorld);
    const auto [left, right] = std::minmax({corners[0].x, corners[1].x, corners[2].x, corners[3].x});
    const auto [bottom, top] = std::minmax({corners[0].y, corners[1].y, corners[2].y, corners[3].y});
    shape.look = PartOf(shape.call, area).look;
    shape.bounds = {{left - 1, bottom - 1}, {right + 1, top + 1}};
    const auto isTaken = [&](const Shape& other) {
        return other.group == shape.group && other.layer == shape.layer && Overlap(other.bounds, shape.bounds);
    };
    while (std::ranges::any_of(_shapes, isTaken))
        ++shape.layer;
    _shapes.push_back(std::move(shape));
}

} // namespace Platform
