#pragma once

#include "platform/scene/Geometry.h"

namespace Platform
{

class JsonReader;
class SceneObject;

// A position and a rotation, relative to some space.
struct Pose
{
    Vector3 position;
    Quaternion rotation;

    Pose Inverse() const;
    friend bool operator==(const Pose&, const Pose&) = default;
};

// Converts `inner`, which is relative to `outer`, to the space that `outer` itself is relative to.
Pose operator*(const Pose& outer, const Pose& inner);
Vector3 operator*(const Pose& pose, Vector3 point);

// GetPose and SetPose use world space, the others the space of the parent.
Pose GetPose(const SceneObject& object);
void SetPose(SceneObject& object, const Pose& pose);
Pose GetLocalPose(const SceneObject& object);
void SetLocalPose(SceneObject& object, const Pose& pose);
void SetParentAndLocalPose(SceneObject& object, SceneObject* parent, const Pose& pose);

// Reads [1, 0, 0.5].
void Read(JsonReader& json, Vector3& vector);
// Reads {"position": [0, 1, 0], "degrees": [0, 90, 0]}. Both members are optional.
void Read(JsonReader& json, Pose& pose);

} // namespace Platform
