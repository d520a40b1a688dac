#include "views/entities/PoseBuilderSteps.h"

#include "battle/content/ContentFields.h"
#include "battle/content/ContentLinks.h"
#include "platform/scene/Scenes.h"
#include "views/entities/StageAssets.h"
#include "views/entities/VirtualCameraEntityViewElement.h"
#include "views/entities/WeaponBuilderData.h"

#include <algorithm>

namespace ZUB
{

using Platform::JsonReader;

void ElementStepBase::Read(JsonReader& json, const ContentLinks& content)
{
    constexpr Platform::EnumName<BlowWeight> k_weights[] = {
        {"Light", BlowWeight::Light}, {"Solid", BlowWeight::Solid}, {"Heavy", BlowWeight::Heavy}};
    json.Field("elementSuffix", elementSuffix);
    json.Field("intervals", intervals);
    json.Field("weight", weight, k_weights);
    json.Field("untilStruck", untilStruck);
    json.Field("parentAndPoseSource", parentAndPoseSource, content);
    json.Field("keepAttached", keepAttached);
}

EntityViewElementBase*
StaticElementStep::Tick(EntityView& entityView, TickInfo tickInfo, TickCallbackRegister& tickCallbackRegister) const
{
    const auto& data = entityView.GetPoseBuilderParameters().GetElementDataOverride(*elementData);
    return TickElement<EntityViewElementBase>(
        entityView, tickInfo, tickCallbackRegister,
        [&](const auto& instanceId) { return data.CreateInstance(instanceId); }, [](auto&) {});
}

void StaticElementStep::GetPreloadAssets(PreloadTemplates& registerPreloadTemplate) const
{
    registerPreloadTemplate.Add(*elementData);
}

void StaticElementStep::Read(JsonReader& json, const ContentLinks& content)
{
    ElementStepBase::Read(json, content);
    json.Required("elementData", elementData, content);
    _tag = GetElementTag(*elementData, elementSuffix);
}

EntityViewElementBase*
AnimatedElementStep::Tick(EntityView& entityView, TickInfo tickInfo, TickCallbackRegister& tickCallbackRegister) const
{
    const auto& parameters = entityView.GetPoseBuilderParameters();
    const auto& data = parameters.GetElementDataOverride(*elementData);
    return TickElement<EntityViewElementBase>(
        entityView, tickInfo, tickCallbackRegister,
        [&](const auto& instanceId) { return data.CreateInstance(instanceId); },
        [&](EntityViewElementBase& element) {
            element.Object().FindOrAdd<AnimationSampler>().Evaluate(
                clip.get(), entityView.GetPoseBuilderData().GetAnimationTime(parameters, tickOffset));
        });
}

void AnimatedElementStep::Read(JsonReader& json, const ContentLinks& content)
{
    StaticElementStep::Read(json, content);
    json.Required("clip", clip, ReadClip);
    json.Field("tickOffset", tickOffset, k_ticks);
}

EntityViewElementBase*
BattlerStep::Tick(EntityView& entityView, TickInfo tickInfo, TickCallbackRegister& tickCallbackRegister) const
{
    const auto& data = entityView.GetPoseBuilderParameters().GetElementDataOverride<IBattlerViewData>(*battlerViewData);
    return TickElement<BattlerEntityViewElement>(
        entityView, tickInfo, tickCallbackRegister,
        [&](const auto& instanceId) { return data.CreateTypedInstance(instanceId); },
        [&](BattlerEntityViewElement& element) { Pose(element, entityView, tickInfo, tickCallbackRegister); });
}

const Platform::FigureClip& BattlerStep::ClipFor(const EntityView::IPoseBuilderParameters& parameters) const
{
    if (farClip && parameters.IsFromAfar())
        return *farClip;
    const BlowWeight weight = parameters.Weight();
    const auto& own = weight == BlowWeight::Light ? lightClip : weight == BlowWeight::Heavy ? heavyClip : clip;
    return own ? *own : *clip;
}

void BattlerStep::Pose(
    BattlerEntityViewElement& element, EntityView& entityView, TickInfo tickInfo,
    TickCallbackRegister& tickCallbackRegister) const
{
    const auto& recipe = entityView.GetPoseBuilderData();
    const auto& parameters = entityView.GetPoseBuilderParameters();
    const float time = recipe.GetAnimationTime(parameters, 0);
    element.Object().FindOrAdd<AnimationSampler>().Evaluate(&ClipFor(parameters), time);

    element.ResetFullBodyBipedIK(_groundTransforms);
    element.KeepDistance(room.opponent.GetWorldPose(entityView), room.distance, room.weightCurve.At(time));
    for (const IKGroundTransform& ground : ikGroundTransforms)
        if (const float weight = ground.weightCurve.At(time); weight > 0)
            element.GroundTransform(ground.transform, weight);
    RegisterIK(element, entityView, time, tickCallbackRegister);

    // Reactions to blows aren't blended, because they have to show at once. Only their first tick shows a pose
    // halfway to the reaction, so that the eye can follow the movement.
    constexpr float k_struck = 0.5F;
    const bool begins = element.SetState(&recipe, parameters.Frame(), parameters.MayBeLate());
    const float share = recipe.GetBlendingWeight(parameters);
    element.SetBlendingWeight((begins ? std::min(share, k_struck) : share) * tickInfo.factor);
}

void BattlerStep::RegisterIK(
    BattlerEntityViewElement& element, EntityView& entityView, float time,
    TickCallbackRegister& tickCallbackRegister) const
{
    struct SolveFullBody final : IIKStep
    {
        void Execute(BattlerEntityViewElement& element, EntityView&, float) const override
        {
            element.SolveFullBodyBipedIK();
        }
    };
    struct SolveLookAt final : IIKStep
    {
        void Execute(BattlerEntityViewElement& element, EntityView&, float) const override { element.SolveLookAtIK(); }
    };
    static constexpr SolveFullBody k_solveFullBodyBipedIK;
    static constexpr SolveLookAt k_solveLookAtIK;

    for (const IKTargetTransform& target : ikTargetTransforms)
        if (const float weight = target.weightCurve.At(time); weight > 0)
            tickCallbackRegister.RegisterIKStep(fullBodyBipedIKPriority, target, element, entityView, weight);
    if (!ikGroundTransforms.empty() || !ikTargetTransforms.empty())
    {
        tickCallbackRegister.RequestIKIterations(ikIterations);
        tickCallbackRegister.RegisterIKStep(
            fullBodyBipedIKPriority + 1, k_solveFullBodyBipedIK, element, entityView, 1);
    }

    element.ResetLookAtIK();
    for (const IKLookAtTransform& lookAt : ikLookAtTransforms)
        if (const float weight = lookAt.weightCurve.At(time); weight > 0)
            tickCallbackRegister.RegisterIKStep(lookAtIKPriority, lookAt, element, entityView, weight);
    if (!ikLookAtTransforms.empty())
    {
        tickCallbackRegister.RequestIKIterations(ikIterations);
        tickCallbackRegister.RegisterIKStep(lookAtIKPriority + 1, k_solveLookAtIK, element, entityView, 1);
    }
}

void BattlerStep::IKTargetTransform::Execute(
    BattlerEntityViewElement& element, EntityView& entityView, float weight) const
{
    element.SetTransformTarget(transform, target.GetWorldPose(entityView), weight, turns ? weight : 0);
}

BattlerStep::IKLookAtTransform::IKLookAtTransform()
{
    target.poseSource = PoseSource::Target;
    target.pose.position = {0, 1.5F, 0};
}

void BattlerStep::IKLookAtTransform::Execute(
    BattlerEntityViewElement& element, EntityView& entityView, float weight) const
{
    element.SetLookAtTarget(target.GetWorldPose(entityView), weight);
}

static void ReadTransform(JsonReader& json, BattlerElementTransform& transform)
{
    std::string name;
    json.Value(name);
    const auto found = std::ranges::find(BattlerElementTags::all, name);
    if (found == BattlerElementTags::all.end())
        json.Fail(Platform::Format("a body has no place called \"{0}\"", name));
    transform = static_cast<BattlerElementTransform>(found - BattlerElementTags::all.begin());
}

void BattlerStep::IKGroundTransform::Read(JsonReader& json, const ContentLinks&)
{
    json.Required("transform", transform, ReadTransform);
    json.Field("weightCurve", weightCurve);
}

void BattlerStep::IKTargetTransform::Read(JsonReader& json, const ContentLinks& content)
{
    json.Required("transform", transform, ReadTransform);
    json.Field("weightCurve", weightCurve);
    json.Field("turns", turns);
    json.Required("target", target, content);
}

void BattlerStep::IKLookAtTransform::Read(JsonReader& json, const ContentLinks& content)
{
    json.Field("weightCurve", weightCurve);
    json.Field("target", target, content);
}

void BattlerStep::Room::Read(JsonReader& json, const ContentLinks&)
{
    json.Required("distance", distance);
    json.Required("weightCurve", weightCurve);
}

void BattlerStep::Read(JsonReader& json, const ContentLinks& content)
{
    ElementStepBase::Read(json, content);
    json.Required("battlerViewData", battlerViewData, content);
    _tag = GetElementTag(*battlerViewData, elementSuffix);
    json.Required("clip", clip, ReadClip);
    json.Field("lightClip", lightClip, ReadClip);
    json.Field("heavyClip", heavyClip, ReadClip);
    json.Field("farClip", farClip, ReadClip);
    json.Field("ikIterations", ikIterations, Platform::Between{1, 8});
    json.Field("fullBodyBipedIKPriority", fullBodyBipedIKPriority);
    json.Field("ikGroundTransforms", ikGroundTransforms, content);
    json.Field("ikTargetTransforms", ikTargetTransforms, content);
    json.Field("room", room, content);
    json.Field("lookAtIKPriority", lookAtIKPriority);
    json.Field("ikLookAtTransforms", ikLookAtTransforms, content);
    for (const IKGroundTransform& ground : ikGroundTransforms)
        _groundTransforms.push_back(ground.transform);
}

EntityViewElementBase* VirtualCameraAttachmentStep::Tick(
    EntityView& entityView, TickInfo tickInfo, TickCallbackRegister& tickCallbackRegister) const
{
    return TickElement<VirtualCameraEntityViewElement>(
        entityView, tickInfo, tickCallbackRegister,
        [&](const auto& instanceId) {
            return static_cast<VirtualCameraEntityViewElement*>(elementData->CreateInstance(instanceId));
        },
        [&](VirtualCameraEntityViewElement& element) {
            const auto& parameters = entityView.GetPoseBuilderParameters();
            element.SetIndexes(parameters.GetIndex(PoseSource::Owner), parameters.GetIndex(PoseSource::Target));
            const Platform::Pose space = GetPose(entityView.Object());
            element.SetOwnerAndTarget(
                space * parameters.GetPositionAndDirection(PoseSource::Owner),
                space * parameters.GetPositionAndDirection(PoseSource::Target));
        });
}

void VirtualCameraAttachmentStep::Read(JsonReader& json, const ContentLinks& content)
{
    ElementStepBase::Read(json, content);
    json.Required("elementData", elementData, content);
    _tag = GetElementTag(*elementData, elementSuffix);
}

EntityViewElementBase*
WeaponStep::Tick(EntityView& entityView, TickInfo tickInfo, TickCallbackRegister& tickCallbackRegister) const
{
    const WeaponBuilderData* own = prefersOwn ? entityView.GetPoseBuilderParameters().OwnWeapon() : nullptr;
    if (own && own->held.transformTag == parentAndPoseSource.transformTag)
        return Show(entityView, tickInfo, tickCallbackRegister, *own, own->HeldTag(), own->held);
    return Show(entityView, tickInfo, tickCallbackRegister, *weaponBuilderData, _tag, parentAndPoseSource);
}

EntityViewElementBase* WeaponStepBase::Show(
    EntityView& entityView, TickInfo tickInfo, TickCallbackRegister& tickCallbackRegister,
    const WeaponBuilderData& weaponData, const InstanceId<std::string>& tag, const ParentAndPoseSource& place) const
{
    return TickElement<WeaponEntityViewElement>(
        entityView, tickInfo, tickCallbackRegister,
        [&](const InstanceId<std::string>& instanceId) {
            const std::string name = instanceId.id + "_" + instanceId.suffix;
            if (!weaponEntityViewElementDataAsset)
                return &Platform::Scenes::Current().Active().AddObject(name).Add<WeaponEntityViewElement>();
            auto* weapon =
                static_cast<WeaponEntityViewElement*>(weaponEntityViewElementDataAsset->CreateInstance(instanceId));
            weapon->Object().SetName(name);
            return weapon;
        },
        [&](WeaponEntityViewElement& weapon) {
            const auto& recipe = entityView.GetPoseBuilderData();
            const auto& parameters = entityView.GetPoseBuilderParameters();
            const int frame = recipe.GetWrappedFrame(parameters);
            weapon.SetTrailActive(trailIntervals.IsInInterval(frame));
            weapon.SetWeaponBuilderDataAndParameters(&weaponData, &parameters);
            weapon.SetFloatParameter(floatParameterCurve.At(recipe.GetAnimationTime(parameters, 0)));
            const bool vanishes = instantFadeOutAtLastTick && intervals.IsAtEndOfInterval(frame);
            weapon.SetFadeFactors(fadeInFactor, vanishes ? 0 : fadeOutFactor);
        },
        tag, place);
}

void WeaponStep::GetPreloadAssets(PreloadTemplates& registerPreloadTemplate) const
{
    if (weaponEntityViewElementDataAsset)
        registerPreloadTemplate.Add(*weaponEntityViewElementDataAsset);
    weaponBuilderData->GetPreloadAssets(registerPreloadTemplate);
}

void WeaponStep::Read(JsonReader& json, const ContentLinks& content)
{
    ElementStepBase::Read(json, content);
    json.Field("weaponEntityViewElementDataAsset", weaponEntityViewElementDataAsset, content);
    json.Required("weaponBuilderData", weaponBuilderData, content);
    json.Field("prefersOwn", prefersOwn);
    json.Field("trailIntervals", trailIntervals);
    json.Field("floatParameterCurve", floatParameterCurve);
    json.Field("fadeInFactor", fadeInFactor, Platform::Between{0.0F, 10.0F});
    json.Field("fadeOutFactor", fadeOutFactor, Platform::Between{0.0F, 10.0F});
    json.Field("instantFadeOutAtLastTick", instantFadeOutAtLastTick);
    _tag = {
        weaponEntityViewElementDataAsset ? weaponEntityViewElementDataAsset->Id() : weaponBuilderData->Id(),
        elementSuffix};
}

EntityViewElementBase*
OwnWeaponStep::Tick(EntityView& entityView, TickInfo tickInfo, TickCallbackRegister& tickCallbackRegister) const
{
    const WeaponBuilderData* own = entityView.GetPoseBuilderParameters().OwnWeapon();
    if (!own || own->held.transformTag == usedHand)
        return nullptr;
    const bool isHungUp = std::ranges::find(emptyHands, own->held.transformTag) != emptyHands.end();
    return Show(
        entityView, tickInfo, tickCallbackRegister, *own, isHungUp ? own->HungUpTag() : own->HeldTag(),
        isHungUp ? own->hungUp : own->held);
}

void OwnWeaponStep::Read(JsonReader& json, const ContentLinks& content)
{
    ElementStepBase::Read(json, content);
    json.Field("emptyHands", emptyHands);
    json.Field("usedHand", usedHand);
}

} // namespace ZUB
