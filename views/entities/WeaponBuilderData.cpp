#include "views/entities/WeaponBuilderData.h"

#include "battle/content/ContentLinks.h"
#include "views/entities/ElementDataAssets.h"
#include "views/entities/SkeletalEntityViewElement.h"
#include "views/entities/StageAssets.h"

namespace ZUB
{

EntityViewElementBase*
WeaponPart::Tick(WeaponEntityViewElement& weapon, TickInfo tickInfo, TickCallbackRegister& tickCallbackRegister) const
{
    if (isTrail && !weapon.GetIsTrailActive())
        return nullptr;
    const auto& data = weapon.GetWeaponBuilderParameters().GetElementDataOverride(*elementData);
    auto* part = weapon.GetOrCreateChildView<EntityViewElementBase>(
        _tag, [&](const auto& instanceId) { return data.CreateInstance(instanceId); });
    if (!part)
        return nullptr;

    Platform::SceneObject& object = part->Object();
    SetParentAndLocalPose(object, &weapon.Object(), pose);
    if (const int layer = weapon.Object().Layer(); object.Layer() != layer)
        SetLayerRecursively(object, layer);
    part->SetFadeFactors(weapon.GetFadeInFactor(), weapon.GetFadeOutFactor());
    if (isTransformProvider)
        weapon.SetRuntimeTransformsProvider(*part);
    if (clip)
        object.FindOrAdd<AnimationSampler>().Evaluate(clip.get(), weapon.GetFloatParameter());
    part->AdvanceTickLifetime(weapon.GetTickAdvanceType());
    part->Tick(tickInfo, tickCallbackRegister);
    return part;
}

void WeaponPart::Read(Platform::JsonReader& json, const ContentLinks& content)
{
    json.Required("elementData", elementData, content);
    json.Field("elementSuffix", elementSuffix);
    json.Field("pose", pose);
    json.Field("clip", clip, ReadClip);
    json.Field("isTransformProvider", isTransformProvider);
    json.Field("isTrail", isTrail);
    _tag = GetElementTag(*elementData, elementSuffix);
}

void WeaponBuilderData::TickSteps(
    WeaponEntityViewElement& weapon, TickInfo tickInfo, TickCallbackRegister& tickCallbackRegister,
    std::vector<EntityViewElementBase*>& outputControlledViews) const
{
    if (variantOf)
        variantOf->TickSteps(weapon, tickInfo, tickCallbackRegister, outputControlledViews);
    for (const WeaponPart& step : steps)
        if (EntityViewElementBase* part = step.Tick(weapon, tickInfo, tickCallbackRegister))
            outputControlledViews.push_back(part);
}

void WeaponBuilderData::GetPreloadAssets(PreloadTemplates& registerPreloadTemplate) const
{
    if (variantOf)
        variantOf->GetPreloadAssets(registerPreloadTemplate);
    for (const WeaponPart& step : steps)
        registerPreloadTemplate.Add(*step.elementData);
}

void WeaponBuilderData::Read(Platform::JsonReader& json, const ContentLinks& content)
{
    json.Field("variantOf", variantOf, content);
    json.Field("steps", steps, content);
    json.Field("held", held, content);
    json.Field("hungUp", hungUp, content);
    _heldTag = {Id(), ""};
    _hungUpTag = {Id(), "HungUp"};
}

} // namespace ZUB
