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

// Base of the steps of a recipe (PoseBuilderData.h) that place one element.
class ElementStepBase : public PoseBuilderStepBase
{
public:
    std::string elementSuffix; // tells apart elements that are made from the same data
    TickIntervals intervals;
    std::optional<BlowWeight> weight; // if set, the element is only shown for hits of this weight
    bool untilStruck = false;         // for projectiles: removed on impact
    ParentAndPoseSource parentAndPoseSource;
    bool keepAttached = false; // stays attached to its parent after its release

    const InstanceId<std::string>& Tag() const { return _tag; }

    void Read(Platform::JsonReader& json, const ContentLinks& content) override;

protected:
    // Gets the element, or creates it with create(instanceId), which may return null. Then places the element, calls
    // work(element), and ticks it.
    template <typename TElement, typename Create, typename Work>
    EntityViewElementBase* TickElement(
        EntityView& entityView, TickInfo tickInfo, TickCallbackRegister& tickCallbackRegister, const Create& create,
        const Work& work) const
    {
        return TickElement<TElement>(
            entityView, tickInfo, tickCallbackRegister, create, work, _tag, parentAndPoseSource);
    }
    // The same for an element with another tag and place than the step's own.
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
    int tickOffset = 0; // ticks from the recipe's start to the clip's start

    EntityViewElementBase*
    Tick(EntityView& entityView, TickInfo tickInfo, TickCallbackRegister& tickCallbackRegister) const override;
    void Read(Platform::JsonReader& json, const ContentLinks& content) override;
};

// Shows a fighter: plays a clip, and adjusts hands, feet and gaze by inverse kinematics. Weight curves run over the
// clip's time, in seconds.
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
    // Moves an attachment point of the body to a target.
    struct IKTargetTransform final : IIKStep
    {
        BattlerElementTransform transform = BattlerElementTransform::RightHand;
        Platform::Curve weightCurve = 1;
        bool turns = false; // also matches the target's rotation
        ParentAndPoseSource target;

        void Execute(BattlerEntityViewElement& element, EntityView& entityView, float weight) const override;
        void Read(Platform::JsonReader& json, const ContentLinks& content);
    };
    // Turns the head towards a target, by default the opponent's face.
    struct IKLookAtTransform final : IIKStep
    {
        IKLookAtTransform();
        Platform::Curve weightCurve = 1;
        ParentAndPoseSource target;

        void Execute(BattlerEntityViewElement& element, EntityView& entityView, float weight) const override;
        void Read(Platform::JsonReader& json, const ContentLinks& content);
    };

    // Shortens lunges: clips are animated for the blow's full reach, but the opponent may be nearer.
    struct Room
    {
        Room() { opponent.poseSource = PoseSource::Target; }
        float distance = 0; // minimum distance from the hips to the opponent, in metres
        ParentAndPoseSource opponent;
        Platform::Curve weightCurve = 0;

        void Read(Platform::JsonReader& json, const ContentLinks& content);
    };

    const BattlerViewDataAsset* battlerViewData = nullptr;
    std::shared_ptr<const Platform::FigureClip> clip;
    std::shared_ptr<const Platform::FigureClip> lightClip; // replaces `clip` after light blows
    std::shared_ptr<const Platform::FigureClip> heavyClip; // replaces `clip` after heavy blows
    std::shared_ptr<const Platform::FigureClip> farClip;   // replaces all three after blows from afar
    int ikIterations = 1;                                  // more than 1 if two battlers reach for each other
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

// Base of the steps that show a weapon.
class WeaponStepBase : public ElementStepBase
{
public:
    const WeaponEntityViewElementDataAsset* weaponEntityViewElementDataAsset = nullptr; // null for an empty weapon
    TickIntervals trailIntervals{{}};    // when the weapon leaves a trail
    Platform::Curve floatParameterCurve; // animates the weapon's parts, over the recipe's time in seconds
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
    bool prefersOwn = false; // shows the fighter's own weapon instead, if it belongs in the same hand

    EntityViewElementBase*
    Tick(EntityView& entityView, TickInfo tickInfo, TickCallbackRegister& tickCallbackRegister) const override;
    void GetPreloadAssets(PreloadTemplates& registerPreloadTemplate) const override;
    void Read(Platform::JsonReader& json, const ContentLinks& content) override;
};

// The fighter's own weapon: in his hand, or on his back while the state needs that hand.
class OwnWeaponStep final : public WeaponStepBase
{
public:
    std::vector<std::string> emptyHands; // palms that have to be empty in this state
    std::string usedHand;                // the palm whose weapon is shown by another step

    EntityViewElementBase*
    Tick(EntityView& entityView, TickInfo tickInfo, TickCallbackRegister& tickCallbackRegister) const override;
    void Read(Platform::JsonReader& json, const ContentLinks& content) override;
};

} // namespace ZUB
