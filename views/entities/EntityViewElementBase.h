#pragma once

#include "views/entities/RollbackView.h"

#include <span>
#include <string_view>
#include <vector>

namespace ZUB
{

class EntityView;
class RollbackEntityViewComponent;

// One visible or audible part of an entity: a body, a weapon, sparks, a sound, a camera. It can be attached to another
// element. When released, it detaches and stays where it was at the end of the last tick.
class EntityViewElementBase : public RollbackViewBase, public IControllableView, public ITickLifetimeView
{
public:
    using RollbackViewBase::Tick;

    // Components of the same object, which live, fade and roll back with the element.
    std::vector<RollbackEntityViewComponent*> components;

    // Overrides call the base class first, and also return true whenever the base class does.
    bool Tick(TickInfo tickInfo, TickCallbackRegister& tickCallbackRegister) override;
    void CreateSnapshot() override;
    void RollbackToSnapshot() override;
    bool CompleteFrame(float realDeltaTime) override;
    void OnWillDestroy() override;
    void DestroyInternal() override;
    void ReleaseControl() override;
    void AdvanceTickLifetime(TickAdvanceType tickAdvanceType) override;

    // The names of the attachment points.
    virtual std::span<const std::string> GetTransformTags() const { return {}; }
    // The attachment point with this name, or the element's own object if the name is unknown.
    virtual Platform::SceneObject& GetTransform(std::string_view transformTag);

    void RegisterToParent(
        EntityViewElementBase& parent, EntityView& entityView, TickCallbackRegister& tickCallbackRegister,
        bool detachOnReleaseControl);
    void UnregisterToParent();

    // Factors for the fade durations of the element and its components.
    void SetFadeFactors(float fadeInFactor, float fadeOutFactor)
    {
        _attachment.fadeInFactor = fadeInFactor;
        _attachment.fadeOutFactor = fadeOutFactor;
    }
    float GetFadeInFactor() const { return _attachment.fadeInFactor; }
    float GetFadeOutFactor() const { return _attachment.fadeOutFactor; }

private:
    // The state that a rollback restores.
    struct Attachment
    {
        Platform::Ref<EntityViewElementBase> parent;
        Platform::Ref<EntityView> entityView;
        bool detachOnReleaseControl = false;
        Platform::Pose savedAttachedPose; // in world space, at the end of the last tick
        float fadeInFactor = 0;
        float fadeOutFactor = 0;
    };

    void SetParentElement(EntityViewElementBase* parent);
    void AttachToEntityView();
    void DetachAllChildren();
    void SaveAttachedPose();

    Attachment _attachment;
    Attachment _snapshotAttachment;
    std::vector<EntityViewElementBase*> _children;
};

// A component of an element, on the element's own object.
class RollbackEntityViewComponent : public RollbackViewComponentBase, public IControllableView, public ITickLifetimeView
{
public:
    // The element's factors for fade durations; 1 if the object has no element.
    float GetFadeInFactor();
    float GetFadeOutFactor();

private:
    EntityViewElementBase* Parent();

    Platform::Ref<EntityViewElementBase> _parent;
};

void SetLayerRecursively(Platform::SceneObject& object, int layer);

} // namespace ZUB
