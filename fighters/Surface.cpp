#include "fighters/Surface.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <numbers>
#include <queue>

namespace Art
{

using namespace Platform;

namespace
{

// The sum of squared distances from some planes (Garland and Heckbert).
struct Quadric
{
    std::array<double, 10> m{}; // the upper triangle of a symmetric 4 x 4 matrix, row by row

    void AddPlane(Vector3 normal, float offset, double weight)
    {
        const std::array<double, 4> p{normal.x, normal.y, normal.z, offset};
        std::size_t at = 0;
        for (std::size_t i = 0; i < 4; i++)
            for (std::size_t k = i; k < 4; k++)
                m[at++] += weight * p[i] * p[k];
    }
    void Add(const Quadric& other)
    {
        for (std::size_t i = 0; i < 10; i++)
            m[i] += other.m[i];
    }
    double At(Vector3 p) const
    {
        const double x = p.x;
        const double y = p.y;
        const double z = p.z;
        return m[0] * x * x + 2 * m[1] * x * y + 2 * m[2] * x * z + 2 * m[3] * x + m[4] * y * y + 2 * m[5] * y * z +
               2 * m[6] * y + m[7] * z * z + 2 * m[8] * z + m[9];
    }
    // Where the sum is least, unless that is anywhere along a line or plane.
    bool Best(Vector3& best) const
    {
        const double a = m[4] * m[7] - m[5] * m[5];
        const double b = m[2] * m[5] - m[1] * m[7];
        const double c = m[1] * m[5] - m[2] * m[4];
        const double volume = m[0] * a + m[1] * b + m[2] * c;
        const double size = m[0] + m[4] + m[7];
        if (std::abs(volume) < 1e-3 * size * size * size)
            return false;
        const double d = m[0] * m[7] - m[2] * m[2];
        const double e = m[1] * m[2] - m[0] * m[5];
        const double f = m[0] * m[4] - m[1] * m[1];
        best = {
            static_cast<float>(-(a * m[3] + b * m[6] + c * m[8]) / volume),
            static_cast<float>(-(b * m[3] + d * m[6] + e * m[8]) / volume),
            static_cast<float>(-(c * m[3] + e * m[6] + f * m[8]) / volume)};
        return true;
    }
};

class Simplifier
{
public:
    explicit Simplifier(Surface& surface)
        : _surface(surface), _quadrics(surface.places.size()), _areas(surface.places.size()),
          _around(surface.places.size()), _versions(surface.places.size())
    {
        for (std::uint32_t i = 0; i < surface.triangles.size(); i++)
        {
            const auto& [a, b, c] = surface.triangles[i];
            const Vector3 across = Cross(Place(b) - Place(a), Place(c) - Place(a));
            const float area = Length(across) / 2;
            if (area < 1e-12F)
                continue;
            const Vector3 normal = Unit(across);
            for (const std::uint32_t corner : {a, b, c})
            {
                _quadrics[corner].AddPlane(normal, -Dot(normal, Place(a)), area);
                _areas[corner] += area;
            }
        }
        for (std::uint32_t i = 0; i < surface.triangles.size(); i++)
            for (const std::uint32_t corner : surface.triangles[i])
                _around[corner].push_back(i);
    }

    void Run(float error)
    {
        _limit = error * error;
        for (std::uint32_t i = 0; i < _surface.places.size(); i++)
            for (const std::uint32_t neighbour : Neighbours(i))
                if (i < neighbour)
                    Offer(i, neighbour);
        while (!_waiting.empty())
        {
            const Merge merge = _waiting.top();
            _waiting.pop();
            if (merge.versions != _versions[merge.a] + _versions[merge.b] || _versions[merge.a] < 0 ||
                _versions[merge.b] < 0)
                continue;
            const Vector3 place = PlaceFor(merge.a, merge.b);
            if (IsSound(merge, place))
                Apply(merge, place);
        }
        Clean();
    }

private:
    struct Merge
    {
        float cost = 0; // mean square distance
        std::uint32_t a = 0;
        std::uint32_t b = 0;
        int versions = 0;

        bool operator<(const Merge& other) const { return cost > other.cost; }
    };

    Vector3 Place(std::uint32_t i) const { return _surface.places[i]; }

    // In order, each once. Good until the next call.
    const std::vector<std::uint32_t>& Neighbours(std::uint32_t a)
    {
        _neighbours.clear();
        for (const std::uint32_t triangle : _around[a])
            for (const std::uint32_t corner : _surface.triangles[triangle])
                if (corner != a)
                    _neighbours.push_back(corner);
        std::ranges::sort(_neighbours);
        const auto repeated = std::ranges::unique(_neighbours);
        _neighbours.erase(repeated.begin(), repeated.end());
        return _neighbours;
    }

    Quadric SumOf(std::uint32_t a, std::uint32_t b) const
    {
        Quadric sum = _quadrics[a];
        sum.Add(_quadrics[b]);
        return sum;
    }
    Vector3 PlaceFor(std::uint32_t a, std::uint32_t b) const
    {
        const Vector3 middle = (Place(a) + Place(b)) * 0.5F;
        Vector3 place = middle;
        return SumOf(a, b).Best(place) && Length(place - middle) <= Length(Place(a) - Place(b)) ? place : middle;
    }

    void Offer(std::uint32_t a, std::uint32_t b)
    {
        const float length = Length(Place(a) - Place(b));
        // Long edges cost a little by themselves: slivers shade badly.
        const double cost =
            std::max(SumOf(a, b).At(PlaceFor(a, b)), 0.0) / (_areas[a] + _areas[b]) + 2e-5 * length * length;
        if (cost <= _limit)
            _waiting.push({static_cast<float>(cost), a, b, _versions[a] + _versions[b]});
    }

    // No triangle may turn over, and the surface has to stay one sheet.
    bool IsSound(const Merge& merge, Vector3 place)
    {
        const std::vector<std::uint32_t> nearA = Neighbours(merge.a);
        const std::vector<std::uint32_t>& nearB = Neighbours(merge.b);
        if (std::ranges::count_if(
                nearB, [&](std::uint32_t corner) { return std::ranges::binary_search(nearA, corner); }) != 2)
            return false;
        for (const auto& [moved, other] : {std::pair(merge.a, merge.b), std::pair(merge.b, merge.a)})
        {
            for (const std::uint32_t triangle : _around[moved])
            {
                const auto& corners = _surface.triangles[triangle];
                if (std::ranges::find(corners, other) != corners.end())
                    continue;
                std::array<Vector3, 3> before;
                std::array<Vector3, 3> after;
                for (std::size_t i = 0; i < 3; i++)
                {
                    before[i] = Place(corners[i]);
                    after[i] = corners[i] == moved ? place : before[i];
                }
                const Vector3 was = Cross(before[1] - before[0], before[2] - before[0]);
                const Vector3 is = Cross(after[1] - after[0], after[2] - after[0]);
                if (Dot(was, is) < 0.35F * Length(was) * Length(is))
                    return false;
            }
        }
        return true;
    }

    void Apply(const Merge& merge, Vector3 place)
    {
        _surface.places[merge.a] = place;
        _quadrics[merge.a].Add(_quadrics[merge.b]);
        _areas[merge.a] += _areas[merge.b];
        for (const std::uint32_t triangle : _around[merge.b])
        {
            auto& corners = _surface.triangles[triangle];
            if (std::ranges::find(corners, merge.a) != corners.end())
            {
                for (const std::uint32_t corner : corners)
                    if (corner != merge.b)
                        std::erase(_around[corner], triangle);
                corners = {0, 0, 0};
                continue;
            }
            std::ranges::replace(corners, merge.b, merge.a);
            _around[merge.a].push_back(triangle);
        }
        _around[merge.b].clear();
        _versions[merge.b] = -1;
        // All edges around have changed.
        _versions[merge.a]++;
        for (const std::uint32_t neighbour : Neighbours(merge.a))
            Offer(merge.a, neighbour);
    }

    void Clean()
    {
        std::erase_if(_surface.triangles, [](const auto& corners) { return corners[0] == corners[1]; });
        std::vector<std::uint32_t> numbers(_surface.places.size(), UINT32_MAX);
        std::vector<Vector3> places;
        for (auto& corners : _surface.triangles)
        {
            for (std::uint32_t& corner : corners)
            {
                if (numbers[corner] == UINT32_MAX)
                {
                    numbers[corner] = static_cast<std::uint32_t>(places.size());
                    places.push_back(_surface.places[corner]);
                }
                corner = numbers[corner];
            }
        }
        _surface.places = std::move(places);
    }

    Surface& _surface;
    std::vector<Quadric> _quadrics;
    std::vector<float> _areas;
    std::vector<std::vector<std::uint32_t>> _around; // the triangles at each vertex
    std::vector<int> _versions;                      // -1: merged into another
    std::priority_queue<Merge> _waiting;
    double _limit = 0; // of the cost
    std::vector<std::uint32_t> _neighbours;
};

using GridPoint = std::array<int, 3>;

// Takes all points of a grid whose distance from a surface may be less than `margin`, and those next to where it lies.
template <typename Measure, typename Take>
void SampleNear(GridPoint size, float cell, float margin, const Measure& measure, const Take& take)
{
    constexpr int k_block = 16;
    // Solids are only nearly distances.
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
        // To the farthest corner, and one cell on: neighbours see the same side of the surface.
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

} // namespace

Box BoxAround(const Solid& solid)
{
    // All figures and what they hold fit in there.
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

void Simplify(Surface& surface, float error) { Simplifier(surface).Run(error); }

// Surface nets: a vertex in each cell that the surface crosses, a quad around each edge.
Surface MakeSurface(const Solid& solid, const Box& box, const Detail& detail)
{
    const auto& [least, most] = box;
    const float cell = detail.cell;
    const auto count = [cell](float length) { return static_cast<int>(length / cell) + 3; };
    const int nx = count(most.x - least.x);
    const int ny = count(most.y - least.y);
    const int nz = count(most.z - least.z);
    const auto at = [=](int x, int y, int z) { return static_cast<std::size_t>((z * ny + y) * nx + x); };
    const auto place = [=](float x, float y, float z) {
        return least + Vector3{(x - 0.5F) * cell, (y - 0.5F) * cell, (z - 0.5F) * cell};
    };
    // NaN where nobody has measured, because the surface is elsewhere.
    std::vector<float> far(at(nx - 1, ny - 1, nz - 1) + 1, std::numeric_limits<float>::quiet_NaN());
    std::vector<GridPoint> near;
    SampleNear(
        {nx, ny, nz}, cell, 0,
        [&](const GridPoint& p) {
            return solid(place(static_cast<float>(p[0]), static_cast<float>(p[1]), static_cast<float>(p[2])));
        },
        [&](const GridPoint& p, float distance) {
            far[at(p[0], p[1], p[2])] = distance;
            if (p[0] + 1 < nx && p[1] + 1 < ny && p[2] + 1 < nz)
                near.push_back(p);
        });
    const auto differ = [](float a, float b) { return (a < 0 && b >= 0) || (a >= 0 && b < 0); };

    Surface surface;
    std::vector<std::uint32_t> numbers(far.size(), UINT32_MAX);
    for (const auto& [x, y, z] : near)
    {
        Vector3 sum;
        int crossings = 0;
        for (const auto& [a, b] :
             {std::pair(0, 1), {2, 3}, {4, 5}, {6, 7}, {0, 2}, {1, 3}, {4, 6}, {5, 7}, {0, 4}, {1, 5}, {2, 6}, {3, 7}})
        {
            const auto corner = [&](int i) { return far[at(x + (i & 1), y + (i >> 1 & 1), z + (i >> 2))]; };
            if (!differ(corner(a), corner(b)))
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
            continue;
        const Vector3 mean = sum * (1 / static_cast<float>(crossings));
        numbers[at(x, y, z)] = static_cast<std::uint32_t>(surface.places.size());
        surface.places.push_back(
            place(static_cast<float>(x) + mean.x, static_cast<float>(y) + mean.y, static_cast<float>(z) + mean.z));
    }
    const auto quad = [&](std::size_t a, std::size_t b, std::size_t c, std::size_t d, bool isInside) {
        std::array<std::uint32_t, 4> corners{numbers[a], numbers[b], numbers[c], numbers[d]};
        if (std::ranges::find(corners, UINT32_MAX) != corners.end())
            return;
        if (!isInside)
            std::swap(corners[1], corners[3]);
        surface.triangles.push_back({corners[0], corners[1], corners[2]});
        surface.triangles.push_back({corners[2], corners[3], corners[0]});
    };
    for (const auto& [x, y, z] : near)
    {
        if (x == 0 || y == 0 || z == 0)
            continue;
        const float here = far[at(x, y, z)];
        const bool isInside = here < 0;
        if (differ(here, far[at(x + 1, y, z)]))
            quad(at(x, y - 1, z - 1), at(x, y, z - 1), at(x, y, z), at(x, y - 1, z), isInside);
        if (differ(here, far[at(x, y + 1, z)]))
            quad(at(x - 1, y, z - 1), at(x - 1, y, z), at(x, y, z), at(x, y, z - 1), isInside);
        if (differ(here, far[at(x, y, z + 1)]))
            quad(at(x - 1, y - 1, z), at(x, y - 1, z), at(x, y, z), at(x - 1, y, z), isInside);
    }

    Simplify(surface, detail.error);
    for (Vector3& point : surface.places)
    {
        for (int i = 0; i < 2; i++)
        {
            const float step = std::clamp(solid(point), -cell / 2, cell / 2);
            point = point - NormalOf(solid, point) * step;
        }
        surface.normals.push_back(NormalOf(solid, point, detail.calm));
    }
    return surface;
}

} // namespace Art
