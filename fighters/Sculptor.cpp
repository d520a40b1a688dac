#include "fighters/Sculptor.h"

#include "framework/look/Palette.h"
#include "platform/scene/Turning.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace Art
{

using namespace Platform;

namespace
{

// A vertex's shading, averaged with its neighbours' so that it isn't blotchy.
struct Tone
{
    Vector3 normal;
    float ambientOcclusion = 0;
};
std::vector<Tone> TonesOf(const Surface& surface, const Solid& solid, int smoothingRounds)
{
    std::vector<Tone> tones;
    for (std::size_t i = 0; i < surface.places.size(); i++)
    {
        Tone& tone = tones.emplace_back(surface.normals[i]);
        for (const float reach : {0.02F, 0.045F, 0.08F})
            tone.ambientOcclusion +=
                std::clamp(1 - solid(surface.places[i] + surface.normals[i] * reach) / reach, 0.0F, 1.0F);
    }
    for (int round = 0; round < smoothingRounds; round++)
    {
        std::vector<Tone> sums = tones;
        std::vector<float> counts(tones.size(), 1);
        for (const auto& [a, b, c] : surface.triangles)
            for (const auto& [from, to] : {std::pair(a, b), std::pair(b, c), std::pair(c, a)})
            {
                sums[from].normal = sums[from].normal + tones[to].normal;
                sums[from].ambientOcclusion += tones[to].ambientOcclusion;
                counts[from] += 1;
            }
        for (std::size_t i = 0; i < tones.size(); i++)
            tones[i] = {sums[i].normal * (1 / counts[i]), sums[i].ambientOcclusion / counts[i]};
    }
    return tones;
}

// How thick a solid is below a point: twice the radius of the largest sphere that fits in there.
float GirthAt(const Solid& solid, Vector3 place, Vector3 normal)
{
    constexpr float k_step = 0.006F;
    float radius = 0.004F;
    for (float depth = k_step; depth < 0.3F; depth += k_step)
    {
        const float inside = -solid(place - normal * depth);
        if (inside <= 0)
            break;
        radius = std::max(radius, inside);
    }
    return 2 * radius;
}

// Projects a point onto a solid from a side, by sphere tracing.
Vector3 ProjectedOnto(Vector3 place, Vector3 side, const Solid& below, float lift)
{
    place = place + side * 0.6F;
    for (int i = 0; i < 80 && below(place) > lift; i++)
        place = place - side * std::max((below(place) - lift) * 0.8F, 0.0005F);
    return place;
}

// A Catmull-Rom spline through all points.
std::vector<Vector3> Smooth(const std::vector<Vector3>& points)
{
    constexpr float k_step = 0.024F;
    const auto last = static_cast<std::ptrdiff_t>(points.size()) - 1;
    const auto at = [&](std::ptrdiff_t i) {
        return points[static_cast<std::size_t>(std::clamp<std::ptrdiff_t>(i, 0, last))];
    };
    std::vector<Vector3> way;
    for (std::ptrdiff_t i = 0; i < last; i++)
    {
        const Vector3 a = at(i - 1), b = at(i), c = at(i + 1), d = at(i + 2);
        const int steps = std::max(last == 1 ? 3 : 2, static_cast<int>(Length(c - b) / k_step));
        for (int k = 0; k < steps; k++)
        {
            const float t = static_cast<float>(k) / static_cast<float>(steps);
            way.push_back(
                (b * 2 + (c - a) * t + (a * 2 - b * 5 + c * 4 - d) * (t * t) + (b * 3 - a - c * 3 + d) * (t * t * t)) *
                0.5F);
        }
    }
    way.push_back(points.back());
    return way;
}

Knot OnTheLeft(Knot knot)
{
    knot.vertex.position = Left(knot.vertex.position);
    knot.vertex.normal = Left(knot.vertex.normal);
    knot.across = Left(knot.across) * -1;
    return knot;
}

// The outline of a patch in short steps, wound so that its front faces along z.
std::vector<Vector2> EdgeOf(std::vector<Vector2> corners)
{
    constexpr float k_step = 0.025F;
    const auto next = [&](std::size_t i) { return corners[(i + 1) % corners.size()]; };
    float area = 0;
    for (std::size_t i = 0; i < corners.size(); i++)
        area += corners[i].x * next(i).y - corners[i].y * next(i).x;
    if (area < 0)
        std::ranges::reverse(corners);
    std::vector<Vector2> edge;
    for (std::size_t i = 0; i < corners.size(); i++)
    {
        const Vector2 way = next(i) - corners[i];
        const int steps = std::max(1, static_cast<int>(std::ceil(Length(way) / k_step)));
        for (int k = 0; k < steps; k++)
            edge.push_back(corners[i] + way * (static_cast<float>(k) / static_cast<float>(steps)));
    }
    return edge;
}

} // namespace

Sculptor::Sculptor() : joints({}) { _model.generator = "art"; }

Sculptor::Sculptor(const Build& body, float coarseness)
    : build(body), joints(body), _rig(joints), _coarseness(coarseness)
{
    _model.generator = "art";
}

std::uint8_t Sculptor::Paint(std::string_view name, const Color& color, bool isBright)
{
    const auto found = std::ranges::find(_model.materials, name, &GltfModel::Material::name);
    if (found != _model.materials.end())
        return static_cast<std::uint8_t>(found - _model.materials.begin());
    _model.materials.push_back({std::string(name), color, isBright});
    return static_cast<std::uint8_t>(_model.materials.size() - 1);
}

std::uint8_t Sculptor::Ink() { return Paint("Ink", ZUB::Palette::ink); }

void Sculptor::Add(std::uint8_t color, const Solid& solid, std::initializer_list<Joint> bones, const Look& look)
{
    Part part{
        .solid = solid,
        .box = BoxAround(solid),
        .firstVertex = _model.vertices.size(),
        .firstIndex = _model.indices.size(),
        .color = color,
        .hasInk = look.ink > 0,
        .isSeamless = look.isSeamless,
        .isCloth = look.isCloth};
    Detail detail = look.detail;
    detail.error *= _coarseness;
    detail.cell *= std::cbrt(_coarseness);
    const Surface surface = MakeSurface(solid, part.box, detail);
    const std::vector<Tone> tones = TonesOf(surface, solid, look.smoothingRounds);
    const std::vector<Rig::Carrier> carriers = _rig.Carriers(bones);
    for (std::size_t i = 0; i < surface.places.size(); i++)
    {
        const float girth = look.isCloth ? 0 : GirthAt(solid, surface.places[i], surface.normals[i]);
        SkinMesh::Vertex vertex;
        vertex.position = surface.places[i];
        vertex.normal = Unit(tones[i].normal);
        vertex.color = color;
        vertex.ink = static_cast<std::uint8_t>(std::clamp(look.ink * 128, 0.0F, 255.0F));
        vertex.girth = static_cast<std::uint8_t>(std::min(girth, 0.3F) / 0.002F);
        // Baked ambient occlusion darkens hollows.
        vertex.glow =
            static_cast<std::int8_t>(std::clamp(-look.shade * tones[i].ambientOcclusion * 100, -120.0F, 120.0F));
        SkinToBones(vertex, carriers);
        _model.vertices.push_back(vertex);
    }
    for (const auto& triangle : surface.triangles)
        for (const std::uint32_t corner : triangle)
            _model.indices.push_back(static_cast<std::uint32_t>(part.firstVertex) + corner);
    part.lastVertex = _model.vertices.size();
    part.lastIndex = _model.indices.size();
    _parts.push_back(std::move(part));
}

// Adds a vertex that is projected onto a solid from the front.
void Sculptor::AddFlat(std::uint8_t color, Vector2 place, const Solid& below, float lift)
{
    SkinMesh::Vertex& vertex = _model.vertices.emplace_back();
    vertex.position = ProjectedOnto({place.x, place.y, 0}, {0, 0, 1}, below, lift);
    vertex.normal = NormalOf(below, vertex.position);
    vertex.color = color;
    vertex.ink = vertex.girth = 0;
}

void Sculptor::AddPatch(const Patch& patch, const Solid& below, Joint bone)
{
    const std::vector<Vector2> edge = EdgeOf(patch.corners);
    Vector2 middle;
    for (const Vector2 point : patch.corners)
        middle = middle + point / static_cast<float>(patch.corners.size());
    float size = 0;
    for (const Vector2 point : edge)
        size = std::max(size, Length(point - middle));

    const auto first = static_cast<std::uint32_t>(_model.vertices.size());
    const auto add = [&](Vector2 point) {
        AddFlat(patch.color, patch.origin + point, below, patch.lift);
        _model.vertices.back().bones[0] = static_cast<std::uint8_t>(_rig.Find(bone));
    };
    const auto triangle = [&](std::uint32_t a, std::uint32_t b, std::uint32_t c) {
        _model.indices.insert(_model.indices.end(), {first + a, first + b, first + c});
    };
    add(middle);
    const std::uint32_t rings = size > 0.026F ? 2 : 1; // large patches have to follow the solid's curves
    const auto count = static_cast<std::uint32_t>(edge.size());
    for (std::uint32_t ring = 1; ring <= rings; ring++)
        for (const Vector2 point : edge)
            add(middle + (point - middle) * (static_cast<float>(ring) / static_cast<float>(rings)));
    for (std::uint32_t i = 0; i < count; i++)
    {
        const std::uint32_t next = (i + 1) % count;
        triangle(0, 1 + i, 1 + next);
        if (rings == 1)
            continue;
        triangle(1 + i, 1 + count + i, 1 + count + next);
        triangle(1 + i, 1 + count + next, 1 + next);
    }
}

void Sculptor::AddSheet(
    std::uint8_t color, std::span<const Point> points, std::size_t columns, const Solid& below, float lift)
{
    const auto first = static_cast<std::uint32_t>(_model.vertices.size());
    for (const Point& point : points)
    {
        AddFlat(color, point.place, below, lift);
        std::vector<std::pair<float, std::uint8_t>> pulls;
        for (const auto& [joint, share] : point.bones)
            pulls.push_back({share, static_cast<std::uint8_t>(_rig.Find(joint))});
        SetSkinWeights(_model.vertices.back(), std::move(pulls));
    }
    const auto width = static_cast<std::uint32_t>(columns);
    for (std::uint32_t i = first; i + width + 1 < _model.vertices.size(); i++)
        if ((i - first + 1) % width != 0)
            _model.indices.insert(_model.indices.end(), {i, i + width, i + 1, i + 1, i + width, i + width + 1});
}

void Sculptor::Draw(std::uint8_t color, const Stroke& stroke, const Solid& below, std::initializer_list<Joint> bones)
{
    const std::vector<Rig::Carrier> carriers = _rig.Carriers(bones);
    const Vector3 side = Unit(stroke.seenFrom);
    std::vector<Vector3> way = Smooth(stroke.way);
    for (Vector3& place : way)
        place = ProjectedOnto(place, side, below, 0.0005F);
    std::erase_if(way, [&](Vector3 place) { return below(place) > 0.002F; }); // points that missed the solid
    if (way.size() < 2)
        return;
    std::vector<Knot> knots;
    for (std::size_t i = 0; i < way.size(); i++)
    {
        const Vector3 along = way[std::min(i + 1, way.size() - 1)] - way[i == 0 ? 0 : i - 1];
        Knot& knot = knots.emplace_back();
        knot.vertex.normal = NormalOf(below, way[i], 0.006F);
        knot.vertex.position = way[i] + knot.vertex.normal * stroke.lift;
        knot.across = Unit(Cross(knot.vertex.normal, along));
    }
    for (const bool isLeft : {false, true})
    {
        if (isLeft && !stroke.isDoubled)
            break;
        for (Knot& knot : knots)
        {
            if (isLeft)
                knot = OnTheLeft(knot);
            SkinToBones(knot.vertex, carriers);
        }
        AddLine(_model, knots, {color, stroke.width, stroke.blunt, stroke.glow});
    }
}

void Sculptor::Add(const Sculptor& piece)
{
    const std::size_t firstVertex = _model.vertices.size();
    const std::size_t firstIndex = _model.indices.size();
    std::vector<std::uint8_t> colors;
    for (const GltfModel::Material& material : piece._model.materials)
        colors.push_back(Paint(material.name, material.color, material.isBright));
    for (SkinMesh::Vertex vertex : piece._model.vertices)
    {
        vertex.color = colors[vertex.color];
        _model.vertices.push_back(vertex);
    }
    for (const std::uint32_t index : piece._model.indices)
        _model.indices.push_back(static_cast<std::uint32_t>(firstVertex) + index);
    for (Part part : piece._parts)
    {
        part.color = colors[part.color];
        part.firstVertex += firstVertex;
        part.lastVertex += firstVertex;
        part.firstIndex += firstIndex;
        part.lastIndex += firstIndex;
        _parts.push_back(std::move(part));
    }
}

GltfModel Sculptor::Finish() &&
{
    DrawSeams(_model, _parts, Ink());
    HideBuried(_model, _parts);
    _model.bones = _rig.Bones();
    _model.joints = _rig.Binding();
    return std::move(_model);
}

} // namespace Art
