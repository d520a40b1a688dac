#pragma once

#include "battle/content/ContentData.h"
#include "platform/scene/Pose.h"
#include "views/entities/ParentAndPoseSource.h"
#include "views/entities/WeaponEntityViewElement.h"

#include <memory>
#include <vector>

namespace Platform
{
class FigureClip;
}

namespace ZUB
{

class EntityViewElementDataAssetBase;

// A part of a weapon: a model, a trail, sparks. The weapon's float parameter is the time in the part's clip.
struct WeaponPart
{
    const EntityViewElementDataAssetBase* elementData = nullptr;
    std::string elementSuffix;
    Platform::Pose pose; // relative to the weapon
    std::shared_ptr<const Platform::FigureClip> clip;
    bool isTransformProvider = false; // the weapon offers this part's attachment points as its own
    bool isTrail = false;             // shown only while the weapon leaves a trail

    EntityViewElementBase*
    Tick(WeaponEntityViewElement& weapon, TickInfo tickInfo, TickCallbackRegister& tickCallbackRegister) const;
    void Read(Platform::JsonReader& json, const ContentLinks& content);

private:
    InstanceId<std::string> _tag;
};

// The content data of a weapon: its parts, and where a fighter carries it.
class WeaponBuilderData final : public ContentData, public WeaponEntityViewElement::IWeaponBuilderData
{
public:
    const WeaponBuilderData* variantOf = nullptr; // extends this weapon, whose parts come first
    std::vector<WeaponPart> steps;
    // For fighters' own weapons: the place in the hand, and the place on the back, used while a state needs that hand.
    ParentAndPoseSource held;
    ParentAndPoseSource hungUp;

    const InstanceId<std::string>& HeldTag() const { return _heldTag; }
    const InstanceId<std::string>& HungUpTag() const { return _hungUpTag; }

    void TickSteps(
        WeaponEntityViewElement& weapon, TickInfo tickInfo, TickCallbackRegister& tickCallbackRegister,
        std::vector<EntityViewElementBase*>& outputControlledViews) const override;
    void GetPreloadAssets(PreloadTemplates& registerPreloadTemplate) const override;

    void Read(Platform::JsonReader& json, const ContentLinks& content) override;

private:
    InstanceId<std::string> _heldTag;
    InstanceId<std::string> _hungUpTag;
};

} // namespace ZUB
