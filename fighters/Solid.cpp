#include "fighters/Solid.h"

#include <algorithm>
#include <cmath>

namespace Art
{

using namespace Platform;

Solid Ball(Vector3 centre, Vector3 radii)
{
    return [=](Vector3 p) {
        const Vector3 q{(p.x - centre.x) / radii.x, (p.y - centre.y) / radii.y, (p.z - centre.z) / radii.z};
        // Divided by the gradient's length, so that the result is nearly a distance everywhere.
        const float length = Length(q);
        const Vector3 slope{q.x / radii.x, q.y / radii.y, q.z / radii.z};
        const float steepness = Length(slope);
        return steepness < 1e-6F ? -std::min({radii.x, radii.y, radii.z}) : length * (length - 1) / steepness;
    };
}

Solid Rod(Vector3 from, float fromRadius, Vector3 to, float toRadius)
{
    const Vector3 way = to - from;
    const float square = std::max(Dot(way, way), 1e-8F);
    return [=](Vector3 p) {
        const float t = std::clamp(Dot(p - from, way) / square, 0.0F, 1.0F);
        return Length(p - from - way * t) - (fromRadius + (toRadius - fromRadius) * t);
    };
}

Solid Block(Vector3 centre, Vector3 halfSize, float rounding, Vector3 degrees)
{
    const Quaternion back = Quaternion::FromDegrees(degrees).Inverse();
    const Vector3 inner = halfSize - Vector3{rounding, rounding, rounding};
    return [=](Vector3 p) {
        const Vector3 q = back * (p - centre);
        const Vector3 d{std::abs(q.x) - inner.x, std::abs(q.y) - inner.y, std::abs(q.z) - inner.z};
        const Vector3 out{std::max(d.x, 0.0F), std::max(d.y, 0.0F), std::max(d.z, 0.0F)};
        return Length(out) + std::min(std::max({d.x, d.y, d.z}), 0.0F) - rounding;
    };
}

Solid Blade(Vector3 from, float fromWidth, Vector3 to, float toWidth, Vector3 flatAlong, float thickness)
{
    flatAlong = Unit(flatAlong);
    const auto stretch = [=](Vector3 p) { return p + flatAlong * (Dot(p, flatAlong) * (1 / thickness - 1)); };
    const Solid rod = Rod(stretch(from), fromWidth, stretch(to), toWidth);
    return [=](Vector3 p) {
        const float far = rod(stretch(p));
        // The stretched space overestimates distances near the flat sides. Dividing by the slope there corrects them.
        constexpr float e = 0.002F;
        const float across = (rod(stretch(p + flatAlong * e)) - far) / e;
        const float distance = far / std::max(std::abs(across), 1.0F);
        // That only works near the surface. Farther away, `far * thickness` is a safe lower bound of the distance.
        constexpr float k_near = 0.03F;
        constexpr float k_within = -0.01F;
        if (distance < k_within)
            return std::min(far * thickness, k_within);
        return distance < k_near ? distance : std::max(far * thickness, k_near);
    };
}

Solid Ring(Vector3 centre, Vector2 radii, float height, float thickness)
{
    return [=](Vector3 p) {
        const Vector3 q = p - centre;
        const float scale = std::hypot(q.x / radii.x, q.z / radii.y);
        const float radius = std::hypot(q.x, q.z);
        const float out = scale < 1e-4F ? -radii.x : radius - radius / scale;
        const float across = std::abs(out) - thickness;
        const float up = std::abs(q.y) - height;
        const float edge = std::min(thickness, height);
        return std::hypot(std::max(across + edge, 0.0F), std::max(up + edge, 0.0F)) +
               std::min(std::max(across + edge, up + edge), 0.0F) - edge;
    };
}

Solid Union(Solid a, Solid b)
{
    return [a = std::move(a), b = std::move(b)](Vector3 p) { return std::min(a(p), b(p)); };
}

Solid SmoothUnion(Solid a, Solid b, float softness)
{
    return [a = std::move(a), b = std::move(b), softness](Vector3 p) {
        const float x = a(p);
        const float y = b(p);
        const float share = std::clamp(0.5F + 0.5F * (y - x) / softness, 0.0F, 1.0F);
        return y + (x - y) * share - softness * share * (1 - share);
    };
}

Solid Intersection(Solid a, Solid b)
{
    return [a = std::move(a), b = std::move(b)](Vector3 p) { return std::max(a(p), b(p)); };
}

Solid Difference(Solid a, Solid b)
{
    return [a = std::move(a), b = std::move(b)](Vector3 p) { return std::max(a(p), -b(p)); };
}

Solid Grown(Solid solid, float distance)
{
    return [solid = std::move(solid), distance](Vector3 p) { return solid(p) - distance; };
}

Solid Doubled(Solid solid)
{
    return [solid = std::move(solid)](Vector3 p) { return solid({std::abs(p.x), p.y, p.z}); };
}

Solid Above(float y)
{
    return [y](Vector3 p) { return y - p.y; };
}

Solid Below(float y)
{
    return [y](Vector3 p) { return p.y - y; };
}

Solid Behind(Vector3 point, Vector3 normal)
{
    normal = Unit(normal);
    return [=](Vector3 p) { return Dot(p - point, normal); };
}

} // namespace Art
