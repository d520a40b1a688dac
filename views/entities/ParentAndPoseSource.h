#pragma once

#include "platform/scene/Pose.h"
#include "views/entities/RollbackView.h"
#include "views/entities/TickTime.h"

#include <span>
#include <string>

namespace ZUB
{

class ContentLinks;
class EntityView;
class EntityViewElementBase;
class EntityViewElementDataAssetBase;

// Where a step puts its element: at a place of another element of the same entity, or relative to where somebody
// stands.
class ParentAndPoseSource
{
public:
    const EntityViewElementDataAssetBase* elementData = nullptr; // the parent element; null for a pose source
    std::string elementSuffix;
    std::string transformTag; // its place
    PoseSource poseSource = PoseSource::Self;
    Platform::Pose pose;                       // relative to either
    bool rotationRelativeToPoseSource = false; // turned as somebody stands, whatever the parent does
    PoseSource rotationPoseSource = PoseSource::Self;

    // The element that hangs there, or the tag of the pose source.
    InstanceId<std::string> Tag() const;
    // Which places the parent element has.
    std::span<const std::string> GetTransformTags() const;

    // On the last, partial tick of a frame, an element that existed moves only that part of its way.
    void SetParentAndPose(
        EntityView& entityView, TickInfo tickInfo, EntityViewElementBase& element, bool detachOnReleaseControl,
        TickCallbackRegister& tickCallbackRegister, bool existingInstance) const;
    Platform::Pose GetWorldPose(EntityView& entityView) const;

    void Read(Platform::JsonReader& json, const ContentLinks& content);

private:
    struct Place
    {
        EntityViewElementBase* parent; // null for none
        Platform::SceneObject& transform;
        Platform::Pose localPose;
    };
    Place GetParentAndPose(EntityView& entityView) const;

    InstanceId<std::string> _tag;
};

} // namespace ZUB
