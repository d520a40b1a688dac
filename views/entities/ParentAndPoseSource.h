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

// Where an element is placed: at an attachment point of another element of the same entity, or relative to the entity,
// its owner or its target.
class ParentAndPoseSource
{
public:
    const EntityViewElementDataAssetBase* elementData = nullptr; // the parent element; null to use poseSource
    std::string elementSuffix;
    std::string transformTag; // the parent's attachment point
    PoseSource poseSource = PoseSource::Self;
    Platform::Pose pose;                       // relative to the attachment point or the pose source
    bool rotationRelativeToPoseSource = false; // takes rotationPoseSource's rotation, not the parent's
    PoseSource rotationPoseSource = PoseSource::Self;

    // The id of the parent element, or the tag of the pose source.
    InstanceId<std::string> Tag() const;
    // The parent element's attachment points.
    std::span<const std::string> GetTransformTags() const;

    // On the partial tick at a frame's end, an existing element only moves by the tick's fraction.
    void SetParentAndPose(
        EntityView& entityView, TickInfo tickInfo, EntityViewElementBase& element, bool detachOnReleaseControl,
        TickCallbackRegister& tickCallbackRegister, bool existingInstance) const;
    Platform::Pose GetWorldPose(EntityView& entityView) const;

    void Read(Platform::JsonReader& json, const ContentLinks& content);

private:
    struct Place
    {
        EntityViewElementBase* parent; // null if there is no parent element
        Platform::SceneObject& transform;
        Platform::Pose localPose;
    };
    Place GetParentAndPose(EntityView& entityView) const;

    InstanceId<std::string> _tag;
};

} // namespace ZUB
