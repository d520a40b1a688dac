#include "tools/fighters/Surface.h"

#include <algorithm>
#include <cmath>
#include <queue>
#include <set>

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
        for (std::uint32_t i = 0; i < _surface.places.size(); i++)
            Offer(i);
        while (!_waiting.empty())
        {
            const Merge merge = _waiting.top();
            _waiting.pop();
            if (merge.cost > error * error)
                break;
            if (merge.versions == _versions[merge.a] + _versions[merge.b] && _versions[merge.a] >= 0 &&
                _versions[merge.b] >= 0 && IsSound(merge))
                Apply(merge);
        }
        Clean();
    }

private:
    struct Merge
    {
        double cost = 0; // mean square distance
        std::uint32_t a = 0;
        std::uint32_t b = 0;
        int versions = 0;
        Vector3 place;

        bool operator<(const Merge& other) const { return cost > other.cost; }
    };

    Vector3 Place(std::uint32_t i) const { return _surface.places[i]; }

    void Offer(std::uint32_t a)
    {
        for (const std::uint32_t triangle : _around[a])
        {
            for (const std::uint32_t b : _surface.triangles[triangle])
            {
                if (b == a)
                    continue;
                Quadric sum = _quadrics[a];
                sum.Add(_quadrics[b]);
                const Vector3 middle = (Place(a) + Place(b)) * 0.5F;
                Vector3 place = middle;
                const float length = Length(Place(a) - Place(b));
                if (!sum.Best(place) || Length(place - middle) > length)
                    place = middle;
                // Long edges cost a little by themselves: slivers shade badly.
                const double cost = std::max(sum.At(place), 0.0) / (_areas[a] + _areas[b]) + 2e-5 * length * length;
                _waiting.push({cost, a, b, _versions[a] + _versions[b], place});
            }
        }
    }

    // No triangle may turn over, and the surface has to stay one sheet.
    bool IsSound(const Merge& merge) const
    {
        std::set<std::uint32_t> nearA;
        std::set<std::uint32_t> shared;
        for (const std::uint32_t triangle : _around[merge.a])
            nearA.insert(_surface.triangles[triangle].begin(), _surface.triangles[triangle].end());
        for (const std::uint32_t triangle : _around[merge.b])
            for (const std::uint32_t corner : _surface.triangles[triangle])
                if (corner != merge.a && corner != merge.b && nearA.contains(corner))
                    shared.insert(corner);
        if (shared.size() != 2)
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
                    after[i] = corners[i] == moved ? merge.place : before[i];
                }
                const Vector3 was = Cross(before[1] - before[0], before[2] - before[0]);
                const Vector3 is = Cross(after[1] - after[0], after[2] - after[0]);
                if (Dot(was, is) < 0.35F * Length(was) * Length(is))
                    return false;
            }
        }
        return true;
    }

    void Apply(const Merge& merge)
    {
        _surface.places[merge.a] = merge.place;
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
        std::set<std::uint32_t> near;
        for (const std::uint32_t triangle : _around[merge.a])
            near.insert(_surface.triangles[triangle].begin(), _surface.triangles[triangle].end());
        _versions[merge.a]++;
        Offer(merge.a);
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
};

} // namespace

Vector3 NormalOf(const Solid& solid, Vector3 p, float e)
{
    return Unit(Vector3{
        solid({p.x + e, p.y, p.z}) - solid({p.x - e, p.y, p.z}),
        solid({p.x, p.y + e, p.z}) - solid({p.x, p.y - e, p.z}),
        solid({p.x, p.y, p.z + e}) - solid({p.x, p.y, p.z - e})});
}

void Simplify(Surface& surface, float error) { Simplifier(surface).Run(error); }

// Surface nets: a vertex in each cell that the surface crosses, a quad around each edge.
Surface MakeSurface(const Solid& solid, Vector3 least, Vector3 most, const Detail& detail)
{
    const float cell = detail.cell;
    const auto count = [cell](float length) { return static_cast<int>(length / cell) + 3; };
    const int nx = count(most.x - least.x);
    const int ny = count(most.y - least.y);
    const int nz = count(most.z - least.z);
    const auto at = [=](int x, int y, int z) { return static_cast<std::size_t>((z * ny + y) * nx + x); };
    const auto place = [=](float x, float y, float z) {
        return least + Vector3{(x - 0.5F) * cell, (y - 0.5F) * cell, (z - 0.5F) * cell};
    };
    std::vector<float> far(at(nx - 1, ny - 1, nz - 1) + 1);
    for (int z = 0; z < nz; z++)
        for (int y = 0; y < ny; y++)
            for (int x = 0; x < nx; x++)
                far[at(x, y, z)] = solid(place(static_cast<float>(x), static_cast<float>(y), static_cast<float>(z)));

    Surface surface;
    std::vector<std::uint32_t> numbers(far.size(), UINT32_MAX);
    for (int z = 0; z + 1 < nz; z++)
        for (int y = 0; y + 1 < ny; y++)
            for (int x = 0; x + 1 < nx; x++)
            {
                Vector3 sum;
                int crossings = 0;
                for (const auto& [a, b] :
                     {std::pair(0, 1),
                      {2, 3},
                      {4, 5},
                      {6, 7},
                      {0, 2},
                      {1, 3},
                      {4, 6},
                      {5, 7},
                      {0, 4},
                      {1, 5},
                      {2, 6},
                      {3, 7}})
                {
                    const auto corner = [&](int i) { return far[at(x + (i & 1), y + (i >> 1 & 1), z + (i >> 2))]; };
                    if ((corner(a) < 0) == (corner(b) < 0))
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
                surface.places.push_back(place(
                    static_cast<float>(x) + mean.x, static_cast<float>(y) + mean.y, static_cast<float>(z) + mean.z));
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
    for (int z = 1; z + 1 < nz; z++)
        for (int y = 1; y + 1 < ny; y++)
            for (int x = 1; x + 1 < nx; x++)
            {
                const bool isInside = far[at(x, y, z)] < 0;
                if (isInside != (far[at(x + 1, y, z)] < 0))
                    quad(at(x, y - 1, z - 1), at(x, y, z - 1), at(x, y, z), at(x, y - 1, z), isInside);
                if (isInside != (far[at(x, y + 1, z)] < 0))
                    quad(at(x - 1, y, z - 1), at(x - 1, y, z), at(x, y, z), at(x, y, z - 1), isInside);
                if (isInside != (far[at(x, y, z + 1)] < 0))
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
