#include "fighters/Simplifier.h"

#include <algorithm>
#include <cmath>
#include <queue>

namespace Art
{

using namespace Platform;

namespace
{

// A quadric error metric (Garland and Heckbert): the sum of squared distances from planes.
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
    // Finds the point with the smallest sum. Returns false if a whole line or plane has the same sum.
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

    // Sorted, without duplicates. The reference is valid until the next call.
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
        // Long edges cost a little extra, because slivers shade badly.
        const double cost =
            std::max(SumOf(a, b).At(PlaceFor(a, b)), 0.0) / (_areas[a] + _areas[b]) + 2e-5 * length * length;
        if (cost <= _limit)
            _waiting.push({static_cast<float>(cost), a, b, _versions[a] + _versions[b]});
    }

    // Whether the mesh is sound after the merge: no triangle may flip, and it has to stay manifold.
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
        // The costs of all edges around the merged vertex have changed.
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
    std::vector<int> _versions; // raised to invalidate queued merges; -1: merged into another vertex
    std::priority_queue<Merge> _waiting;
    double _limit = 0; // the highest cost of a merge
    std::vector<std::uint32_t> _neighbours;
};

} // namespace

void Simplify(Surface& surface, float error) { Simplifier(surface).Run(error); }

} // namespace Art
