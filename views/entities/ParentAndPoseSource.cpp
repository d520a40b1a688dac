#include "views/entities/ParentAndPoseSource.h"

#include "battle/content/ContentLinks.h"
#include "platform/scene/Turning.h"
#include "views/entities/ElementDataAssets.h"
#include "views/entities/EntityView.h"
#include "views/entities/TickInterval.h"

#include <algorithm>

namespace ZUB
{

using Platform::Pose;

InstanceId<std::string> ParentAndPoseSource::Tag() const
{
    return elementData ? _tag : InstanceId<std::string>{std::string(GetPoseTag(poseSource)), {}};
}

std::span<const std::string> ParentAndPoseSource::GetTransformTags() const
{
    return elementData ? elementData->GetTransformTags() : std::span<const std::string>();
}

ParentAndPoseSource::Place ParentAndPoseSource::GetParentAndPose(EntityView& entityView) const
{
    if (elementData)
        if (auto* parent = entityView.TryGetChildView<EntityViewElementBase>(_tag))
            return {parent, parent->GetTransform(transformTag), pose};
    const Pose source = entityView.GetPoseBuilderParameters().GetPositionAndDirection(poseSource);
    return {nullptr, entityView.Object(), source * pose};
}

Pose ParentAndPoseSource::GetWorldPose(EntityView& entityView) const
{
    const Place place = GetParentAndPose(entityView);
    return GetPose(place.transform) * place.localPose;
}

void ParentAndPoseSource::SetParentAndPose(
    EntityView& entityView, TickInfo tickInfo, EntityViewElementBase& element, bool detachOnReleaseControl,
    TickCallbackRegister& tickCallbackRegister, bool existingInstance) const
{
    const auto [parent, transform, localPose] = GetParentAndPose(entityView);
    Platform::SceneObject& object = element.Object();
    if (object.Parent() != &transform)
        object.SetParent(&transform, Platform::Keep::Place);

    // A new element has no previous pose to move from, so it's placed exactly.
    const float share = existingInstance ? std::clamp(tickInfo.factor, 0.0F, 1.0F) : 1;
    const auto towards = [share](const auto& from, const auto& to) { return share < 1 ? Mix(from, to, share) : to; };
    object.SetLocalPosition(towards(object.LocalPosition(), localPose.position));
    if (rotationRelativeToPoseSource)
    {
        const Pose source = entityView.GetPoseBuilderParameters().GetPositionAndDirection(rotationPoseSource);
        object.SetWorldRotation(towards(object.WorldRotation(), source.rotation * pose.rotation));
    }
    else
    {
        object.SetLocalRotation(towards(object.LocalRotation(), localPose.rotation));
    }

    int layer = 0;
    if (parent)
    {
        element.RegisterToParent(*parent, entityView, tickCallbackRegister, detachOnReleaseControl);
        layer = parent->Object().Layer();
    }
    else
    {
        element.UnregisterToParent();
        layer = entityView.GetPoseBuilderParameters().GetLayer(poseSource);
    }
    if (object.Layer() != layer)
        SetLayerRecursively(object, layer);
}

void ParentAndPoseSource::Read(Platform::JsonReader& json, const ContentLinks& content)
{
    constexpr Platform::EnumName<PoseSource> k_poseSources[] = {
        {"Self", PoseSource::Self}, {"Owner", PoseSource::Owner}, {"Target", PoseSource::Target}};
    json.Field("elementData", elementData, content);
    json.Field("elementSuffix", elementSuffix);
    json.Field("transformTag", transformTag);
    json.Field("poseSource", poseSource, k_poseSources);
    json.Field("pose", pose);
    json.Field("rotationRelativeToPoseSource", rotationRelativeToPoseSource);
    json.Field("rotationPoseSource", rotationPoseSource, k_poseSources);
    if (!elementData)
        return;
    _tag = GetElementTag(*elementData, elementSuffix);
    const auto tags = GetTransformTags();
    if (!transformTag.empty() && !tags.empty() && std::ranges::find(tags, transformTag) == tags.end())
        json.Fail(Platform::Format("{0} has no place called \"{1}\"", elementData->Id(), transformTag));
}

static void Read(Platform::JsonReader& json, TickInterval& interval) { json.Tuple(interval.start, interval.duration); }

void Read(Platform::JsonReader& json, TickIntervals& intervals) { json.Value(intervals.intervals); }

} // namespace ZUB
