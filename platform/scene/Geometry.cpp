#include "platform/scene/Geometry.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace Platform
{
namespace
{

constexpr float k_radians = std::numbers::pi_v<float> / 180;

Quaternion Around(Vector3 axis, float degrees)
{
    const float half = degrees * k_radians / 2;
    const Vector3 part = axis * std::sin(half);
    return {part.x, part.y, part.z, std::cos(half)};
}

} // namespace

float Length(Vector2 vector) { return std::hypot(vector.x, vector.y); }
float Length(Vector3 vector) { return std::sqrt(Dot(vector, vector)); }

Quaternion Quaternion::FromDegrees(Vector3 degrees)
{
    return Around({0, 1, 0}, degrees.y) * Around({1, 0, 0}, degrees.x) * Around({0, 0, 1}, degrees.z);
}

Vector3 Quaternion::ToDegrees() const
{
    const Vector3 x = *this * Vector3{1, 0, 0};
    const Vector3 y = *this * Vector3{0, 1, 0};
    const Vector3 z = *this * Vector3{0, 0, 1};
    const float pitch = std::asin(std::clamp(-z.y, -1.0F, 1.0F));
    // Gimbal lock: when looking straight up or down, turns about y and z have the same effect, so only yaw is used.
    const bool isUpright = std::abs(z.y) > 0.99999F;
    const float yaw = isUpright ? std::atan2(-x.z, x.x) : std::atan2(z.x, z.z);
    const float roll = isUpright ? 0 : std::atan2(x.y, y.y);
    return Vector3{pitch, yaw, roll} * (1 / k_radians);
}

Quaternion operator*(const Quaternion& a, const Quaternion& b)
{
    return {
        a.w * b.x + a.x * b.w + a.y * b.z - a.z * b.y, a.w * b.y - a.x * b.z + a.y * b.w + a.z * b.x,
        a.w * b.z + a.x * b.y - a.y * b.x + a.z * b.w, a.w * b.w - a.x * b.x - a.y * b.y - a.z * b.z};
}

Vector3 operator*(const Quaternion& rotation, Vector3 vector)
{
    const Vector3 part{rotation.x, rotation.y, rotation.z};
    const Vector3 turn = Cross(part, vector) * 2;
    return vector + turn * rotation.w + Cross(part, turn);
}

Matrix Matrix::Of(Vector3 position, const Quaternion& rotation, Vector3 scale)
{
    if (rotation == Quaternion())
        return {{scale.x, 0, 0}, {0, scale.y, 0}, {0, 0, scale.z}, position};
    return {
        rotation * Vector3{scale.x, 0, 0}, rotation * Vector3{0, scale.y, 0}, rotation * Vector3{0, 0, scale.z},
        position};
}

Matrix Matrix::Inverse() const
{
    const Vector3 yz = Cross(y, z);
    const float volume = Dot(x, yz);
    if (volume == 0 || !std::isfinite(1 / volume))
        return {{}, {}, {}, {}};
    const Vector3 a = yz * (1 / volume);
    const Vector3 b = Cross(z, x) * (1 / volume);
    const Vector3 c = Cross(x, y) * (1 / volume);
    return {
        {a.x, b.x, c.x}, {a.y, b.y, c.y}, {a.z, b.z, c.z}, Vector3{-Dot(a, origin), -Dot(b, origin), -Dot(c, origin)}};
}

} // namespace Platform
