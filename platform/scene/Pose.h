#pragma once

#include "platform/scene/Geometry.h"

namespace Platform
{

class JsonReader;
class SceneObject;

// Where something is and which way it is turned, in some space.
struct Pose
{
    Vector3 position;
    Quaternion rotation;

    Pose Inverse() const;
    friend bool operator==(const Pose&, const Pose&) = default;
};

// Transforms the inner pose from the outer one's space to the space that the outer one is in.
Pose operator*(const Pose& outer, const Pose& inner);
Vector3 operator*(const Pose& pose, Vector3 point);

// Where an object is in the world, and where in its parent.
Pose GetPose(const SceneObject& object);
void SetPose(SceneObject& object, const Pose& pose);
Pose GetLocalPose(const SceneObject& object);
void SetLocalPose(SceneObject& object, const Pose& pose);
void SetParentAndLocalPose(SceneObject& object, SceneObject* parent, const Pose& pose);

// [1, 0, 0.5]
void Read(JsonReader& json, Vector3& vector);
// Both may be left out: {"position": [0, 1, 0], "degrees": [0, 90, 0]}
void Read(JsonReader& json, Pose& pose);

} // namespace Platform
