#include "tools/art/Shape.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace Art
{

using namespace Platform;

namespace
{

constexpr float k_pi = std::numbers::pi_v<float>;

float Dot(Vector2 a, Vector2 b) { return a.x * b.x + a.y * b.y; }

Vector2 Turn(Vector2 point, float radians)
{
    const float s = std::sin(radians);
    const float c = std::cos(radians);
    return {c * point.x - s * point.y, s * point.x + c * point.y};
}

float Chance(unsigned number)
{
    number = (number ^ 61) ^ (number >> 16);
    number *= 9;
    number ^= number >> 4;
    number *= 0x27D4EB2D;
    number ^= number >> 15;
    return static_cast<float>(number & 0xFFFF) / 0xFFFF;
}

} // namespace

Shape Disc(Vector2 centre, float radius)
{
    return [=](Vector2 point) { return Length(point - centre) - radius; };
}

Shape Limb(Vector2 from, float fromRadius, Vector2 to, float toRadius)
{
    return [=](Vector2 point) {
        const Vector2 line = to - from;
        const float way = std::clamp(Dot(point - from, line) / std::max(Dot(line, line), 1e-6F), 0.0F, 1.0F);
        return Length(point - from - line * way) - (fromRadius + (toRadius - fromRadius) * way);
    };
}

Shape Area(std::vector<Vector2> corners, float rounding)
{
    return [corners = std::move(corners), rounding](Vector2 point) {
        float nearest = 1e9F;
        bool isInside = false;
        for (std::size_t i = 0, k = corners.size() - 1; i < corners.size(); k = i++)
        {
            const Vector2 a = corners[k];
            const Vector2 b = corners[i];
            const Vector2 edge = b - a;
            const float way = std::clamp(Dot(point - a, edge) / Dot(edge, edge), 0.0F, 1.0F);
            nearest = std::min(nearest, Length(point - a - edge * way));
            if ((a.y > point.y) != (b.y > point.y) && point.x < a.x + edge.x * (point.y - a.y) / edge.y)
                isInside = !isInside;
        }
        return (isInside ? -nearest : nearest) - rounding;
    };
}

Shape Union(Shape a, Shape b)
{
    return [=](Vector2 point) { return std::min(a(point), b(point)); };
}

Shape SmoothUnion(Shape a, Shape b, float softness)
{
    return [=](Vector2 point) {
        const float first = a(point);
        const float second = b(point);
        const float near = std::max(softness - std::abs(first - second), 0.0F) / softness;
        return std::min(first, second) - near * near * softness / 4;
    };
}

Shape Intersection(Shape a, Shape b)
{
    return [=](Vector2 point) { return std::max(a(point), b(point)); };
}

Shape Difference(Shape a, Shape b)
{
    return [=](Vector2 point) { return std::max(a(point), -b(point)); };
}

Shape Grown(Shape shape, float distance)
{
    return [=](Vector2 point) { return shape(point) - distance; };
}

Shape Moved(Shape shape, Vector2 distance)
{
    return [=](Vector2 point) { return shape(point - distance); };
}

Shape Turned(Shape shape, Vector2 centre, float degrees)
{
    return [=](Vector2 point) { return shape(centre + Turn(point - centre, -degrees * k_pi / 180)); };
}

Shape Dots(float spacing, std::function<float(Vector2)> tone)
{
    return [=](Vector2 point) {
        const Vector2 turned = Turn(point, 0.5F) / spacing;
        const Vector2 cell{std::round(turned.x), std::round(turned.y)};
        const float radius = 0.72F * std::sqrt(std::clamp(tone(Turn(cell * spacing, -0.5F)), 0.0F, 1.0F));
        return radius > 0.08F ? (Length(turned - cell) - radius) * spacing : spacing;
    };
}

Shape Rays(Vector2 centre, int count, float share, float innerRadius, unsigned seed)
{
    return [=](Vector2 point) {
        const Vector2 way = point - centre;
        const float distance = Length(way);
        const float turn = (std::atan2(way.y, way.x) / (2 * k_pi) + 0.5F) * static_cast<float>(count);
        const auto ray = static_cast<unsigned>(turn);
        const float width = share * (0.5F + Chance(ray * 7 + seed));
        const float inner = innerRadius * (0.8F + 0.9F * Chance(ray * 13 + seed + 5));
        // Each ray begins in a point, at its own distance from the centre.
        if (distance <= inner)
            return inner - distance;
        const float open = width / 2 * std::min((distance - inner) / innerRadius, 1.0F);
        const float aside = std::abs(turn - static_cast<float>(ray) - 0.5F) - open;
        return aside * distance * 2 * k_pi / static_cast<float>(count);
    };
}

} // namespace Art
