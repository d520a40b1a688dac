#include "platform/scene/Turning.h"

#include <algorithm>
#include <cmath>

namespace Platform
{
namespace
{

float Dot(const Quaternion& a, const Quaternion& b) { return a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w; }

Quaternion Unit(const Quaternion& rotation)
{
    const float length = std::sqrt(Dot(rotation, rotation));
    if (!(length > 1e-12F))
        return {};
    const float scale = 1 / length;
    return {rotation.x * scale, rotation.y * scale, rotation.z * scale, rotation.w * scale};
}

Quaternion Add(const Quaternion& a, float shareA, const Quaternion& b, float shareB)
{
    return Unit(Quaternion{
        a.x * shareA + b.x * shareB, a.y * shareA + b.y * shareB, a.z * shareA + b.z * shareB,
        a.w * shareA + b.w * shareB});
}

} // namespace

Vector3 Unit(Vector3 vector)
{
    const float length = Length(vector);
    return length > 1e-12F ? vector * (1 / length) : Vector3{0, 0, 1};
}

Quaternion Mix(const Quaternion& a, const Quaternion& b, float share)
{
    return Add(a, 1 - share, b, Dot(a, b) < 0 ? -share : share);
}

Quaternion Slerp(const Quaternion& a, const Quaternion& b, float share)
{
    const float cosine = Dot(a, b);
    const float angle = std::acos(std::min(std::abs(cosine), 1.0F));
    if (angle < 1e-3F)
        return Mix(a, b, share);
    return Add(a, std::sin((1 - share) * angle), b, std::sin(share * angle) * (cosine < 0 ? -1.0F : 1.0F));
}

Quaternion Around(Vector3 unitAxis, float radians)
{
    const Vector3 part = unitAxis * std::sin(radians / 2);
    return {part.x, part.y, part.z, std::cos(radians / 2)};
}

Quaternion TurnBetween(Vector3 from, Vector3 to)
{
    from = Unit(from);
    to = Unit(to);
    const float cosine = Dot(from, to);
    if (cosine < -0.99999F) // opposite: half a turn about any perpendicular
        return Around(Unit(Cross(from, std::abs(from.x) < 0.7F ? Vector3{1, 0, 0} : Vector3{0, 1, 0})), 3.14159265F);
    const Vector3 axis = Cross(from, to);
    return Unit(Quaternion{axis.x, axis.y, axis.z, 1 + cosine});
}

Quaternion LookRotation(Vector3 forward, Vector3 up)
{
    const Vector3 z = Unit(forward);
    Vector3 x = Cross(up, z);
    if (Length(x) < 1e-5F)
        x = Cross(std::abs(z.y) > 0.7F ? Vector3{0, 0, z.y > 0 ? -1.0F : 1.0F} : Vector3{0, 1, 0}, z);
    x = Unit(x);
    return RotationOf({x, Cross(z, x), z, {}});
}

Quaternion RotationOf(const Matrix& matrix)
{
    const Vector3 x = Unit(matrix.x);
    const Vector3 y = Unit(matrix.y - x * Dot(matrix.y, x));
    const Vector3 z = Cross(x, y);
    // Starts from the quaternion's largest component, for precision.
    const float w = x.x + y.y + z.z;
    if (w > 0)
        return Unit(Quaternion{y.z - z.y, z.x - x.z, x.y - y.x, 1 + w});
    if (x.x >= y.y && x.x >= z.z)
        return Unit(Quaternion{1 + x.x - y.y - z.z, x.y + y.x, z.x + x.z, y.z - z.y});
    if (y.y >= z.z)
        return Unit(Quaternion{x.y + y.x, 1 + y.y - x.x - z.z, y.z + z.y, z.x - x.z});
    return Unit(Quaternion{z.x + x.z, y.z + z.y, 1 + z.z - x.x - y.y, x.y - y.x});
}

} // namespace Platform
