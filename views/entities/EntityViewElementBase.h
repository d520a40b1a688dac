#pragma once

#include "views/entities/RollbackView.h"

#include <span>
#include <string_view>
#include <vector>

namespace ZUB
{

class EntityView;
class RollbackEntityViewComponent;

// One thing that can be seen or heard of an entity: a body, a weapon, sparks, a sound, a camera. It can hang from
// another element. Released, it lets go of that and stays where it was at the end of the last tick.
class EntityViewElementBase : public RollbackViewBase, public IControllableView, public ITickLifetimeView
{
public:
    using RollbackViewBase::Tick;

    // Parts on the same object, which live, fade and go back with the element.
    std::vector<RollbackEntityViewComponent*> components;

    // The subclasses' own work comes after the base's, and whichever is still alive keeps the element alive.
    bool Tick(TickInfo tickInfo, TickCallbackRegister& tickCallbackRegister) override;
    void CreateSnapshot() override;
    void RollbackToSnapshot() override;
    bool CompleteFrame(float realDeltaTime) override;
    void OnWillDestroy() override;
    void DestroyInternal() override;
    void ReleaseControl() override;
    void AdvanceTickLifetime(TickAdvanceType tickAdvanceType) override;

    // The names of the places where others can be attached.
    virtual std::span<const std::string> GetTransformTags() const { return {}; }
    // The element's own object for a name that it doesn't know.
    virtual Platform::SceneObject& GetTransform(std::string_view transformTag);

    void RegisterToParent(
        EntityViewElementBase& parent, EntityView& entityView, TickCallbackRegister& tickCallbackRegister,
        bool detachOnReleaseControl);
    void UnregisterToParent();

    // Multiply the times in which the element and its components fade.
    void SetFadeFactors(float fadeInFactor, float fadeOutFactor)
    {
        _attachment.fadeInFactor = fadeInFactor;
        _attachment.fadeOutFactor = fadeOutFactor;
    }
    float GetFadeInFactor() const { return _attachment.fadeInFactor; }
    float GetFadeOutFactor() const { return _attachment.fadeOutFactor; }

private:
    // What a rollback brings back.
    struct Attachment
    {
        Platform::Ref<EntityViewElementBase> parent;
        Platform::Ref<EntityView> entityView;
        bool detachOnReleaseControl = false;
        Platform::Pose savedAttachedPose; // in the world, at the end of the last tick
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

// A part of an element that lies on the element's object.
class RollbackEntityViewComponent : public RollbackViewComponentBase, public IControllableView, public ITickLifetimeView
{
public:
    // 1 without an element.
    float GetFadeInFactor();
    float GetFadeOutFactor();

private:
    EntityViewElementBase* Parent();

    Platform::Ref<EntityViewElementBase> _parent;
};

void SetLayerRecursively(Platform::SceneObject& object, int layer);

} // namespace ZUB
