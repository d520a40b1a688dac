#pragma once

#include "platform/scene/Geometry.h"

#include <span>
#include <vector>

namespace Platform
{

// The part of a picture that is free for what it shows, from its middle: 1 is the edge.
struct PictureRoom
{
    float side = 0.9F;
    float top = 0.62F;
    float bottom = 0.56F;
    float height = 0.5F; // at which it stands where more is free than it needs: 0 on the ground
};

// Adds the outline of something round to the points that are to be seen.
void AddBall(std::vector<Vector3>& points, Vector3 middle, float radius);

// Where a camera stands that looks in that direction, sees all points within that room, and is as near as it can. The
// field of view goes from bottom to top, in degrees, for a picture of the usual shape, which is 9 by 16.
Vector3
PlaceToSee(std::span<const Vector3> points, const Quaternion& rotation, float fieldOfView, const PictureRoom& room);

// How far to turn from the side of two who stand so far apart, in degrees: the farther, the more behind one of them, so
// that both stay large in a slender picture.
float TurnFromSide(float distance);

} // namespace Platform
