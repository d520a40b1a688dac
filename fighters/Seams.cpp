#include "fighters/Seams.h"

#include "fighters/Brush.h"
#include "fighters/Rig.h"
#include "platform/scene/Turning.h"

#include <algorithm>
#include <array>
#include <map>
#include <utility>

namespace Art
{

using namespace Platform;

namespace
{

bool HaveSeam(const Part& a, const Part& b)
{
    return a.hasInk && b.hasInk && (a.color != b.color || !(a.isSeamless || b.isSeamless));
}

// Traces the lines on one part's mesh where another part's surface intersects it.
class Seam
{
public:
    Seam(const GltfModel& model, std::span<const Part> parts, const Part& below, const Part& above)
        : _model(model), _parts(parts), _below(below), _above(above)
    {}

    std::vector<std::vector<Knot>> Lines()
    {
        if (!Measure())
            return {};
        Trace();
        // Follows open lines first, each from one of its ends, and then closed lines, from any point.
        for (const bool isEnd : {true, false})
            for (std::size_t i = 0; i < _knots.size(); i++)
                if (!_isDone[i] && (!isEnd || _next[i][1] < 0))
                    Follow(static_cast<int>(i));
        return std::move(_lines);
    }

private:
    // Measures the distances of the lower part's vertices from the upper part. Returns whether any is near.
    bool Measure()
    {
        bool isNear = false;
        for (std::size_t i = _below.firstVertex; i < _below.lastVertex; i++)
        {
            _far.push_back(_above.At(_model.vertices[i].position));
            isNear |= _far.back() < 1;
        }
        return isNear;
    }

    // Adds a knot to each edge that the other surface crosses, and connects the knots of each triangle.
    void Trace()
    {
        for (std::size_t i = _below.firstIndex; i < _below.lastIndex; i += 3)
        {
            std::vector<int> found;
            for (std::size_t k = 0; k < 3; k++)
            {
                const std::uint32_t a = _model.indices[i + k];
                const std::uint32_t b = _model.indices[i + (k + 1) % 3];
                if ((_far[a - _below.firstVertex] < 0) != (_far[b - _below.firstVertex] < 0))
                    found.push_back(KnotOn(std::min(a, b), std::max(a, b)));
            }
            if (found.size() != 2)
                continue;
            Tie(found[0], found[1]);
            Tie(found[1], found[0]);
        }
        _isDone.resize(_knots.size());
    }
    void Tie(int knot, int next)
    {
        auto& both = _next[static_cast<std::size_t>(knot)];
        both[both[0] < 0 ? 0 : 1] = next;
    }

    int KnotOn(std::uint32_t from, std::uint32_t to)
    {
        const auto [known, isNew] = _numbers.try_emplace({from, to}, static_cast<int>(_knots.size()));
        if (!isNew)
            return known->second;
        const SkinMesh::Vertex& a = _model.vertices[from];
        const SkinMesh::Vertex& b = _model.vertices[to];
        const bool isInside = _far[from - _below.firstVertex] < 0;
        float share = 0.5F; // found by bisection, because solids have corners, where interpolation would be wrong
        for (float step = 0.25F; step > 0.005F; step /= 2)
            share += (_above.solid(Mix(a.position, b.position, share)) < 0) == isInside ? step : -step;
        _knots.push_back(Settled(Mixed(a, b, share), Mix(a.position, b.position, share)));
        _next.push_back({-1, -1});
        return known->second;
    }

    // Moves a knot onto the line where both surfaces intersect, then a few millimetres away from both.
    Knot Settled(const SkinMesh::Vertex& vertex, Vector3 place) const
    {
        constexpr float k_calm = 0.003F;
        Knot knot{vertex, {}};
        Vector3 normal;
        for (int round = 0; round < 4; round++)
        {
            normal = NormalOf(_below.solid, place, k_calm);
            place = place - normal * _below.solid(place);
            const Vector3 out = NormalOf(_above.solid, place, k_calm);
            knot.across = out - normal * Dot(out, normal);
            const float slope = std::max(Length(knot.across), 0.3F);
            place = place - knot.across * std::clamp(_above.solid(place) / (slope * slope), -0.01F, 0.01F);
        }
        knot.across = Unit(knot.across);
        knot.vertex.normal = normal;
        knot.vertex.position = place + normal * 0.0045F + knot.across * 0.003F;
        return knot;
    }

    void Follow(int start)
    {
        constexpr float k_step = 0.018F;
        int at = start;
        int last = start;
        while (at >= 0 && !_isDone[static_cast<std::size_t>(at)])
        {
            const auto here = static_cast<std::size_t>(at);
            const Vector3 place = _knots[here].vertex.position;
            _isDone[here] = true;
            if (IsHidden(place))
                Finish();
            else if (_line.empty() || Length(place - _line.back().vertex.position) > k_step)
                _line.push_back(_knots[here]);
            const int before = std::exchange(last, at);
            at = _next[here][_next[here][0] == before ? 1 : 0];
        }
        if (at >= 0 && !_line.empty()) // a closed line ends with its first knot
            _line.push_back(_knots[static_cast<std::size_t>(at)]);
        Finish();
    }
    bool IsHidden(Vector3 place) const
    {
        return std::ranges::any_of(
            _parts, [&](const Part& part) { return &part != &_below && &part != &_above && part.At(place) < 0.001F; });
    }
    void Finish()
    {
        constexpr float k_shortest = 0.035F;
        float length = 0;
        for (std::size_t i = 1; i < _line.size(); i++)
            length += Length(_line[i].vertex.position - _line[i - 1].vertex.position);
        if (length > k_shortest)
        {
            const Vector3 along = _line[1].vertex.position - _line[0].vertex.position;
            if (Dot(Cross(along, _line[0].across), _line[0].vertex.normal) < 0)
                std::ranges::reverse(_line);
            _lines.push_back(std::move(_line));
        }
        _line.clear();
    }

    const GltfModel& _model;
    std::span<const Part> _parts;
    const Part& _below;
    const Part& _above;
    std::vector<float> _far;
    std::map<std::pair<std::uint32_t, std::uint32_t>, int> _numbers; // the index of each edge's knot
    std::vector<Knot> _knots;
    std::vector<std::array<int, 2>> _next; // both neighbours of each knot; -1 for none
    std::vector<bool> _isDone;
    std::vector<Knot> _line;
    std::vector<std::vector<Knot>> _lines;
};

// Removes triangles, and then vertices that no triangle uses.
template <typename IsGone>
void RemoveTriangles(GltfModel& model, const IsGone& isGone)
{
    std::vector<std::uint32_t> numbers(model.vertices.size(), UINT32_MAX);
    std::vector<SkinMesh::Vertex> vertices;
    std::vector<std::uint32_t> indices;
    for (std::size_t i = 0; i + 2 < model.indices.size(); i += 3)
    {
        const std::span corners = std::span(model.indices).subspan(i, 3);
        if (isGone(corners))
            continue;
        for (const std::uint32_t corner : corners)
        {
            if (numbers[corner] == UINT32_MAX)
            {
                numbers[corner] = static_cast<std::uint32_t>(vertices.size());
                vertices.push_back(model.vertices[corner]);
            }
            indices.push_back(numbers[corner]);
        }
    }
    model.vertices = std::move(vertices);
    model.indices = std::move(indices);
}

constexpr float k_gone = 0.016F; // metres; bending never uncovers a vertex that is this deep inside another part

// Removes the outline of a vertex inside another part. Returns whether the vertex itself can be removed.
bool HideIfInside(SkinMesh::Vertex& vertex, const Part& own, std::span<const Part> parts)
{
    constexpr float k_hidden = 0.0068F;
    constexpr float k_ledge = 0.013F;
    float depth = 0;
    bool isGone = false;
    bool isLedge = false; // whether the part meets another one here at an angle, so that DrawSeams draws a line
    for (const Part& other : parts)
    {
        const float far = &other == &own ? 1 : other.At(vertex.position);
        depth = std::max(depth, -far);
        isGone |= -far > k_gone && !other.isCloth; // cloth may swing away and uncover the vertex
        isLedge |= std::abs(far) < k_ledge && HaveSeam(own, other) &&
                   Dot(NormalOf(other.solid, vertex.position), vertex.normal) < 0.8F;
    }
    if (isLedge)
    {
        vertex.girth = 0;
        vertex.ink /= 3;
    }
    if (depth > k_hidden)
        vertex.ink = vertex.girth = 0;
    return isGone && !own.isCloth;
}

// Limits how fast the girth changes along the mesh. The girth moves the outline towards the camera, so steep changes
// would be visible as dark specks.
void EaseGirths(GltfModel& model)
{
    constexpr float k_steepness = 0.8F / 0.002F; // units of girth per metre
    constexpr int k_rounds = 6;
    const auto ease = [&](std::uint32_t from, std::uint32_t to) {
        SkinMesh::Vertex& a = model.vertices[from];
        SkinMesh::Vertex& b = model.vertices[to];
        const float most = k_steepness * Length(a.position - b.position);
        a.girth = static_cast<std::uint8_t>(std::min<float>(a.girth, static_cast<float>(b.girth) + most));
        b.girth = static_cast<std::uint8_t>(std::min<float>(b.girth, static_cast<float>(a.girth) + most));
    };
    for (int round = 0; round < k_rounds; round++)
        for (std::size_t i = 0; i + 2 < model.indices.size(); i += 3)
            for (std::size_t k = 0; k < 3; k++)
                ease(model.indices[i + k], model.indices[i + (k + 1) % 3]);
}

} // namespace

void DrawSeams(GltfModel& model, std::span<const Part> parts, std::uint8_t ink)
{
    std::vector<std::vector<Knot>> lines;
    for (std::size_t above = 1; above < parts.size(); above++)
        for (const Part& below : parts.first(above))
            if (HaveSeam(below, parts[above]))
                std::ranges::move(Seam(model, parts, below, parts[above]).Lines(), std::back_inserter(lines));
    for (const std::vector<Knot>& line : lines)
        AddLine(model, line, {ink, 0.011F, 0.75F});
}

void HideBuried(GltfModel& model, std::span<const Part> parts)
{
    std::vector<bool> isGone(model.vertices.size());
    for (const Part& part : parts)
        for (std::size_t i = part.firstVertex; i < part.lastVertex; i++)
            isGone[i] = HideIfInside(model.vertices[i], part, parts);
    EaseGirths(model);
    RemoveTriangles(model, [&](std::span<const std::uint32_t> corners) {
        if (!std::ranges::all_of(corners, [&](std::uint32_t corner) { return isGone[corner]; }))
            return false;
        // The corners may be inside different parts, with a gap between them, so their middle has to be inside, too.
        const auto place = [&](std::size_t i) { return model.vertices[corners[i]].position; };
        const Vector3 middle = (place(0) + place(1) + place(2)) * (1.0F / 3);
        return std::ranges::any_of(
            parts, [&](const Part& part) { return !part.Owns(corners[0]) && part.At(middle) < -k_gone / 2; });
    });
}

} // namespace Art
