#include "platform/cameras/Framing.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <numbers>

namespace Platform
{
namespace
{

// Two opposite planes of the view frustum, given by their slopes. Finds camera positions from which all points are
// between them.
struct FrustumSlab
{
    float low;
    float high;
    float least = std::numeric_limits<float>::infinity(); // range of the points, projected along the planes
    float most = -std::numeric_limits<float>::infinity();

    void Add(float across, float depth)
    {
        least = std::min(least, across + low * depth);
        most = std::max(most, across - high * depth);
    }
    // How far forward the camera can be.
    float Depth() const { return (least - most) / (low + high); }
    // The camera's horizontal or vertical position at this depth. With a share of 0, the points touch the low plane;
    // with 1, the high plane.
    float Place(float depth, float share) const
    {
        return (least - low * depth) * (1 - share) + (most + high * depth) * share;
    }
};

} // namespace

void AddSphere(std::vector<Vector3>& points, Vector3 middle, float radius)
{
    for (const Vector3& way : {Vector3{1, 0, 0}, {-1, 0, 0}, {0, 1, 0}, {0, -1, 0}, {0, 0, 1}, {0, 0, -1}})
        points.push_back(middle + way * radius);
}

Vector3 FindFramingPosition(
    std::span<const Vector3> points, const Quaternion& rotation, float fieldOfView, const PictureRoom& room)
{
    constexpr float k_aspect = 9.0F / 16;
    const float height = std::tan(fieldOfView * std::numbers::pi_v<float> / 360);
    FrustumSlab sideways{room.side * height * k_aspect, room.side * height * k_aspect};
    FrustumSlab upwards{room.bottom * height, room.top * height};
    const Quaternion back = rotation.Inverse();
    for (const Vector3& point : points)
    {
        const Vector3 seen = back * point;
        sideways.Add(seen.x, seen.z);
        upwards.Add(seen.y, seen.z);
    }
    const float depth = std::min(sideways.Depth(), upwards.Depth());
    return rotation * Vector3{sideways.Place(depth, 0.5F), upwards.Place(depth, room.height), depth};
}

float TurnFromSide(float distance)
{
    constexpr float k_apart = 1.25F; // the fighters' distance across the picture, after the turn
    constexpr float k_min = 23;
    constexpr float k_max = 76;
    const float turn = distance > k_apart ? std::acos(k_apart / distance) * 180 / std::numbers::pi_v<float> : 0;
    return std::clamp(turn, k_min, k_max);
}

} // namespace Platform
