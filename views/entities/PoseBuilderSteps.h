#pragma once

#include "platform/base/Curve.h"
#include "views/entities/BattlerEntityViewElement.h"
#include "views/entities/ElementDataAssets.h"
#include "views/entities/ParentAndPoseSource.h"
#include "views/entities/PoseBuilderData.h"
#include "views/entities/TickCallbackRegister.h"
#include "views/entities/TickInterval.h"

#include <optional>

namespace ZUB
{

class WeaponBuilderData;

// Steps that put one element somewhere.
class ElementStepBase : public PoseBuilderStepBase
{
public:
    std::string elementSuffix; // tells apart elements of the same data
    TickIntervals intervals;
    std::optional<BlowWeight> weight; // of the hits that it belongs to; all of them without one
    bool untilStruck = false;         // of a projectile: gone when it strikes
    ParentAndPoseSource parentAndPoseSource;
    bool keepAttached = false; // to its parent, also when it is released

    const InstanceId<std::string>& Tag() const { return _tag; }

    void Read(Platform::JsonReader& json, const ContentLinks& content) override;

protected:
    // Gets the element, or has it created, and does what all steps have in common around the step's own work:
    //     create(instanceId) returns a pointer, which may be null; work(element)
    template <typename TElement, typename Create, typename Work>
    EntityViewElementBase* TickElement(
        EntityView& entityView, TickInfo tickInfo, TickCallbackRegister& tickCallbackRegister, const Create& create,
        const Work& work) const
    {
        return TickElement<TElement>(
            entityView, tickInfo, tickCallbackRegister, create, work, _tag, parentAndPoseSource);
    }
    // The same for an element that isn't the step's usual one.
    template <typename TElement, typename Create, typename Work>
    EntityViewElementBase* TickElement(
        EntityView& entityView, TickInfo tickInfo, TickCallbackRegister& tickCallbackRegister, const Create& create,
        const Work& work, const InstanceId<std::string>& tag, const ParentAndPoseSource& place) const
    {
        const auto& parameters = entityView.GetPoseBuilderParameters();
        const int frame = entityView.GetPoseBuilderData().GetWrappedFrame(parameters);
        if (!intervals.IsInInterval(frame) || (weight && *weight != parameters.Weight()) ||
            (untilStruck && parameters.HasStruck()))
            return nullptr;
        bool existingInstance = false;
        auto* element = entityView.GetOrCreateChildView<TElement>(tag, create, existingInstance);
        if (!element)
            return nullptr;
        place.SetParentAndPose(entityView, tickInfo, *element, !keepAttached, tickCallbackRegister, existingInstance);
        work(*element);
        const bool isNew = !existingInstance && intervals.IsAtStartOfInterval(frame);
        element->AdvanceTickLifetime(isNew ? TickAdvanceType::CreatedAtEndOfTick : entityView.GetTickAdvanceType());
        element->Tick(tickInfo, tickCallbackRegister);
        return element;
    }

    InstanceId<std::string> _tag; // set by the subclass, once its data are read
};

class StaticElementStep : public ElementStepBase
{
public:
    const EntityViewElementDataAssetBase* elementData = nullptr;

    EntityViewElementBase*
    Tick(EntityView& entityView, TickInfo tickInfo, TickCallbackRegister& tickCallbackRegister) const override;
    void GetPreloadAssets(PreloadTemplates& registerPreloadTemplate) const override;
    void Read(Platform::JsonReader& json, const ContentLinks& content) override;
};

class AnimatedElementStep final : public StaticElementStep
{
public:
    std::shared_ptr<const Platform::FigureClip> clip;
    int tickOffset = 0; // when the clip begins

    EntityViewElementBase*
    Tick(EntityView& entityView, TickInfo tickInfo, TickCallbackRegister& tickCallbackRegister) const override;
    void Read(Platform::JsonReader& json, const ContentLinks& content) override;
};

// A fighter: a clip, and what hands, feet and eyes do beyond it. Weights go by the clip's time, in seconds.
class BattlerStep final : public ElementStepBase
{
public:
    // Keeps a foot on the floor.
    struct IKGroundTransform
    {
        BattlerElementTransform transform = BattlerElementTransform::LeftFoot;
        Platform::Curve weightCurve = 1;

        void Read(Platform::JsonReader& json, const ContentLinks& content);
    };
    // Brings a place of the body to another place.
    struct IKTargetTransform final : IIKStep
    {
        BattlerElementTransform transform = BattlerElementTransform::RightHand;
        Platform::Curve weightCurve = 1;
        bool turns = false; // also turns it as the target is turned
        ParentAndPoseSource target;

        void Execute(BattlerEntityViewElement& element, EntityView& entityView, float weight) const override;
        void Read(Platform::JsonReader& json, const ContentLinks& content);
    };
    // Looks at the opponent's face, unless it says otherwise.
    struct IKLookAtTransform final : IIKStep
    {
        IKLookAtTransform();
        Platform::Curve weightCurve = 1;
        ParentAndPoseSource target;

        void Execute(BattlerEntityViewElement& element, EntityView& entityView, float weight) const override;
        void Read(Platform::JsonReader& json, const ContentLinks& content);
    };

    // Clips strike from as far away as the blow reaches. Whoever is nearer to the opponent lunges less.
    struct Room
    {
        Room() { opponent.poseSource = PoseSource::Target; }
        float distance = 0; // from the hips to the opponent
        ParentAndPoseSource opponent;
        Platform::Curve weightCurve = 0;

        void Read(Platform::JsonReader& json, const ContentLinks& content);
    };

    const BattlerViewDataAsset* battlerViewData = nullptr;
    std::shared_ptr<const Platform::FigureClip> clip;
    std::shared_ptr<const Platform::FigureClip> lightClip; // instead, after light blows
    std::shared_ptr<const Platform::FigureClip> heavyClip; // after heavy ones
    std::shared_ptr<const Platform::FigureClip> farClip;   // after any from afar
    int ikIterations = 1;                                  // more, where two battlers reach for each other
    int fullBodyBipedIKPriority = 100;
    std::vector<IKGroundTransform> ikGroundTransforms;
    std::vector<IKTargetTransform> ikTargetTransforms;
    Room room;
    int lookAtIKPriority = 200;
    std::vector<IKLookAtTransform> ikLookAtTransforms;

    EntityViewElementBase*
    Tick(EntityView& entityView, TickInfo tickInfo, TickCallbackRegister& tickCallbackRegister) const override;
    void Read(Platform::JsonReader& json, const ContentLinks& content) override;

private:
    const Platform::FigureClip& ClipFor(const EntityView::IPoseBuilderParameters& parameters) const;
    void Pose(
        BattlerEntityViewElement& element, EntityView& entityView, TickInfo tickInfo,
        TickCallbackRegister& tickCallbackRegister) const;
    void RegisterIK(
        BattlerEntityViewElement& element, EntityView& entityView, float time,
        TickCallbackRegister& tickCallbackRegister) const;

    std::vector<BattlerElementTransform> _groundTransforms;
};

class VirtualCameraAttachmentStep final : public ElementStepBase
{
public:
    const VirtualCameraEntityViewElementDataAsset* elementData = nullptr;

    EntityViewElementBase*
    Tick(EntityView& entityView, TickInfo tickInfo, TickCallbackRegister& tickCallbackRegister) const override;
    void Read(Platform::JsonReader& json, const ContentLinks& content) override;
};

// What lies in a hand.
class WeaponStepBase : public ElementStepBase
{
public:
    const WeaponEntityViewElementDataAsset* weaponEntityViewElementDataAsset = nullptr; // null for a plain weapon
    TickIntervals trailIntervals{{}};                                                   // when it leaves a trail
    Platform::Curve floatParameterCurve; // over the recipe's time, in seconds: what the weapon's parts animate by
    float fadeInFactor = 1;
    float fadeOutFactor = 1;
    bool instantFadeOutAtLastTick = false;

protected:
    EntityViewElementBase* Show(
        EntityView& entityView, TickInfo tickInfo, TickCallbackRegister& tickCallbackRegister,
        const WeaponBuilderData& weapon, const InstanceId<std::string>& tag, const ParentAndPoseSource& place) const;
};

class WeaponStep final : public WeaponStepBase
{
public:
    const WeaponBuilderData* weaponBuilderData = nullptr;
    bool prefersOwn = false; // the fighter's own weapon, if it lies in the same hand

    EntityViewElementBase*
    Tick(EntityView& entityView, TickInfo tickInfo, TickCallbackRegister& tickCallbackRegister) const override;
    void GetPreloadAssets(PreloadTemplates& registerPreloadTemplate) const override;
    void Read(Platform::JsonReader& json, const ContentLinks& content) override;
};

// What the fighter carries through the battle: in its hand, or hung up as long as that hand is needed.
class OwnWeaponStep final : public WeaponStepBase
{
public:
    std::vector<std::string> emptyHands; // their palms
    std::string usedHand;                // another step shows what lies there

    EntityViewElementBase*
    Tick(EntityView& entityView, TickInfo tickInfo, TickCallbackRegister& tickCallbackRegister) const override;
    void Read(Platform::JsonReader& json, const ContentLinks& content) override;
};

} // namespace ZUB
