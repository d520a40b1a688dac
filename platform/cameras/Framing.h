#pragma once

#include "platform/scene/Geometry.h"

#include <span>
#include <vector>

namespace Platform
{

// The part of a picture that its subject may fill, measured from the centre: 1 is the edge.
struct PictureRoom
{
    float side = 0.9F;
    float top = 0.62F;
    float bottom = 0.56F;
    float height = 0.5F; // vertical alignment where there is room to spare: 0 is the bottom
};

// Adds the extremes of a sphere to the points that have to be in view.
void AddSphere(std::vector<Vector3>& points, Vector3 middle, float radius);

// The nearest position for a camera with this rotation from which all points are within the room. The field of view is
// vertical, in degrees, for a picture of 9:16.
Vector3 FindFramingPosition(
    std::span<const Vector3> points, const Quaternion& rotation, float fieldOfView, const PictureRoom& room);

// How far to turn the camera from a side view of two fighters at this distance, in degrees: the farther apart, the more
// behind one of them, so that both stay large in a portrait picture.
float TurnFromSide(float distance);

} // namespace Platform
