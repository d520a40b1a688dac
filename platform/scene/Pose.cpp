#include "platform/scene/Pose.h"

#include "platform/base/JsonReader.h"
#include "platform/scene/SceneObject.h"

namespace Platform
{
Pose Pose::Inverse() const
{
    const Quaternion back = rotation.Inverse();
    return {back * (position * -1), back};
}

Pose operator*(const Pose& outer, const Pose& inner)
{
    return {outer * inner.position, outer.rotation * inner.rotation};
}

Vector3 operator*(const Pose& pose, Vector3 point) { return pose.position + pose.rotation * point; }

Pose GetPose(const SceneObject& object) { return {object.WorldPosition(), object.WorldRotation()}; }

void SetPose(SceneObject& object, const Pose& pose)
{
    object.SetWorldPosition(pose.position);
    object.SetWorldRotation(pose.rotation);
}

Pose GetLocalPose(const SceneObject& object) { return {object.LocalPosition(), object.LocalRotation()}; }

void SetLocalPose(SceneObject& object, const Pose& pose)
{
    object.SetLocalPosition(pose.position);
    object.SetLocalRotation(pose.rotation);
}

void SetParentAndLocalPose(SceneObject& object, SceneObject* parent, const Pose& pose)
{
    object.SetParent(parent, Keep::Values);
    SetLocalPose(object, pose);
}

void Read(JsonReader& json, Vector3& vector) { json.Tuple(vector.x, vector.y, vector.z); }

void Read(JsonReader& json, Pose& pose)
{
    Vector3 degrees;
    json.Field("position", pose.position);
    json.Field("degrees", degrees);
    pose.rotation = Quaternion::FromDegrees(degrees);
}

} // namespace Platform
