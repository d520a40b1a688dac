#include "fighters/Surface.h"

#include "fighters/Simplifier.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <numbers>

namespace Art
{

using namespace Platform;

namespace
{

using GridPoint = std::array<int, 3>;

// Calls `take` for all points of a grid that may be nearer to a surface than `margin`, and for some of their
// neighbours.
template <typename Measure, typename Take>
void SampleNear(GridPoint size, float cell, float margin, const Measure& measure, const Take& take)
{
    constexpr int k_block = 16;
    // A safety factor, because some solids only approximate the distance.
    constexpr float k_caution = 1.4F;
    const auto visit = [&](const auto& self, GridPoint from, int side) -> void {
        if (from[0] >= size[0] || from[1] >= size[1] || from[2] >= size[2])
            return;
        if (side == 1)
            return take(from, measure(from));
        const int half = side / 2;
        const GridPoint middle{
            std::min(from[0] + half, size[0] - 1), std::min(from[1] + half, size[1] - 1),
            std::min(from[2] + half, size[2] - 1)};
        const float distance = measure(middle);
        // The distance to the block's farthest corner, and one cell beyond it, where its last cells end.
        const float reach = static_cast<float>(half + 1) * cell * std::numbers::sqrt3_v<float>;
        if (std::abs(distance) > k_caution * reach + margin)
            return;
        for (int i = 0; i < 8; i++)
            self(self, {from[0] + (i & 1) * half, from[1] + (i >> 1 & 1) * half, from[2] + (i >> 2) * half}, half);
    };
    for (int z = 0; z < size[2]; z += k_block)
        for (int y = 0; y < size[1]; y += k_block)
            for (int x = 0; x < size[0]; x += k_block)
                visit(visit, {x, y, z}, k_block);
}

// Surface nets: adds a vertex in each cell that the surface crosses, and a quad around each edge that it crosses.
class Net
{
public:
    Net(const Solid& solid, const Box& box, float cell)
        : _least(box.least), _cell(cell),
          _size{CellsIn(box.most.x - box.least.x), CellsIn(box.most.y - box.least.y), CellsIn(box.most.z - box.least.z)}
    {
        _far.assign(At(_size[0] - 1, _size[1] - 1, _size[2] - 1) + 1, std::numeric_limits<float>::quiet_NaN());
        SampleNear(
            _size, cell, 0,
            [&](const GridPoint& p) {
                return solid(PlaceOf({static_cast<float>(p[0]), static_cast<float>(p[1]), static_cast<float>(p[2])}));
            },
            [&](const GridPoint& p, float distance) {
                _far[At(p[0], p[1], p[2])] = distance;
                if (p[0] + 1 < _size[0] && p[1] + 1 < _size[1] && p[2] + 1 < _size[2])
                    _near.push_back(p);
            });
    }

    Surface Knot() &&
    {
        _numbers.assign(_far.size(), UINT32_MAX);
        for (const GridPoint& cell : _near)
            AddVertex(cell);
        for (const GridPoint& cell : _near)
            if (cell[0] > 0 && cell[1] > 0 && cell[2] > 0)
                AddQuads(cell);
        return std::move(_surface);
    }

private:
    int CellsIn(float length) const { return static_cast<int>(length / _cell) + 3; }
    std::size_t At(int x, int y, int z) const { return static_cast<std::size_t>((z * _size[1] + y) * _size[0] + x); }
    Vector3 PlaceOf(Vector3 p) const
    {
        return _least + Vector3{(p.x - 0.5F) * _cell, (p.y - 0.5F) * _cell, (p.z - 0.5F) * _cell};
    }
    static bool Differ(float a, float b) { return (a < 0 && b >= 0) || (a >= 0 && b < 0); }

    // Adds the cell's vertex, at the average of the points where the surface crosses the cell's edges.
    void AddVertex(const GridPoint& cell)
    {
        const auto& [x, y, z] = cell;
        Vector3 sum;
        int crossings = 0;
        for (const auto& [a, b] :
             {std::pair(0, 1), {2, 3}, {4, 5}, {6, 7}, {0, 2}, {1, 3}, {4, 6}, {5, 7}, {0, 4}, {1, 5}, {2, 6}, {3, 7}})
        {
            const auto corner = [&](int i) { return _far[At(x + (i & 1), y + (i >> 1 & 1), z + (i >> 2))]; };
            if (!Differ(corner(a), corner(b)))
                continue;
            const float share = corner(a) / (corner(a) - corner(b));
            const auto where = [&](int shift) {
                const auto bit = [shift](int i) { return static_cast<float>(i >> shift & 1); };
                return bit(a) + (bit(b) - bit(a)) * share;
            };
            sum = sum + Vector3{where(0), where(1), where(2)};
            crossings++;
        }
        if (crossings == 0)
            return;
        const Vector3 corner{static_cast<float>(x), static_cast<float>(y), static_cast<float>(z)};
        _numbers[At(x, y, z)] = static_cast<std::uint32_t>(_surface.places.size());
        _surface.places.push_back(PlaceOf(corner + sum * (1 / static_cast<float>(crossings))));
    }

    // Adds a quad around each edge that starts at the cell's first corner and crosses the surface.
    void AddQuads(const GridPoint& cell)
    {
        const auto& [x, y, z] = cell;
        const float here = _far[At(x, y, z)];
        const bool isInside = here < 0;
        if (Differ(here, _far[At(x + 1, y, z)]))
            AddQuad({At(x, y - 1, z - 1), At(x, y, z - 1), At(x, y, z), At(x, y - 1, z)}, isInside);
        if (Differ(here, _far[At(x, y + 1, z)]))
            AddQuad({At(x - 1, y, z - 1), At(x - 1, y, z), At(x, y, z), At(x, y, z - 1)}, isInside);
        if (Differ(here, _far[At(x, y, z + 1)]))
            AddQuad({At(x - 1, y - 1, z), At(x, y - 1, z), At(x, y, z), At(x - 1, y, z)}, isInside);
    }

    void AddQuad(const std::array<std::size_t, 4>& cells, bool isInside)
    {
        std::array<std::uint32_t, 4> corners{};
        std::ranges::transform(cells, corners.begin(), [&](std::size_t cell) { return _numbers[cell]; });
        if (std::ranges::find(corners, UINT32_MAX) != corners.end())
            return;
        if (!isInside)
            std::swap(corners[1], corners[3]);
        _surface.triangles.push_back({corners[0], corners[1], corners[2]});
        _surface.triangles.push_back({corners[2], corners[3], corners[0]});
    }

    const Vector3 _least;
    const float _cell;
    const GridPoint _size;
    std::vector<float> _far; // sampled distances; NaN where the surface is too far away
    std::vector<GridPoint> _near;
    std::vector<std::uint32_t> _numbers; // the index of each cell's vertex
    Surface _surface;
};

} // namespace

Box BoxAround(const Solid& solid)
{
    // Large enough for all figures and what they hold.
    constexpr float k_step = 0.04F;
    constexpr Vector3 k_from{-1.2F, -0.8F, -2.4F};
    constexpr GridPoint k_size{60, 88, 98};
    const auto place = [&](const GridPoint& p) {
        return k_from + Vector3{static_cast<float>(p[0]), static_cast<float>(p[1]), static_cast<float>(p[2])} * k_step;
    };
    Box box{{9, 9, 9}, {-9, -9, -9}};
    SampleNear(
        k_size, k_step, k_step, [&](const GridPoint& p) { return solid(place(p)); },
        [&](const GridPoint& p, float distance) {
            if (distance > k_step)
                return;
            const Vector3 at = place(p);
            box.least = {std::min(box.least.x, at.x), std::min(box.least.y, at.y), std::min(box.least.z, at.z)};
            box.most = {std::max(box.most.x, at.x), std::max(box.most.y, at.y), std::max(box.most.z, at.z)};
        });
    constexpr Vector3 k_margin{k_step, k_step, k_step};
    return {box.least - k_margin, box.most + k_margin};
}

Vector3 NormalOf(const Solid& solid, Vector3 p, float e)
{
    return Unit(Vector3{
        solid({p.x + e, p.y, p.z}) - solid({p.x - e, p.y, p.z}),
        solid({p.x, p.y + e, p.z}) - solid({p.x, p.y - e, p.z}),
        solid({p.x, p.y, p.z + e}) - solid({p.x, p.y, p.z - e})});
}

Surface MakeSurface(const Solid& solid, const Box& box, const Detail& detail)
{
    Surface surface = Net(solid, box, detail.cell).Knot();
    Simplify(surface, detail.error);
    for (Vector3& point : surface.places)
    {
        for (int i = 0; i < 2; i++)
        {
            const float step = std::clamp(solid(point), -detail.cell / 2, detail.cell / 2);
            point = point - NormalOf(solid, point) * step;
        }
        surface.normals.push_back(NormalOf(solid, point, detail.calm));
    }
    return surface;
}

} // namespace Art
