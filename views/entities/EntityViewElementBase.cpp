#include "views/entities/EntityViewElementBase.h"

#include "views/entities/EntityView.h"
#include "views/entities/TickCallbackRegister.h"

#include <algorithm>
#include <utility>

namespace ZUB
{

using Platform::Keep;
using Platform::SceneObject;

bool EntityViewElementBase::Tick(TickInfo tickInfo, TickCallbackRegister& tickCallbackRegister)
{
    bool isAlive = false;
    for (RollbackEntityViewComponent* component : components)
        isAlive |= component->Tick(tickInfo, tickCallbackRegister);
    return isAlive;
}

void EntityViewElementBase::CreateSnapshot()
{
    RollbackViewBase::CreateSnapshot();
    _snapshotAttachment = _attachment;
    for (RollbackEntityViewComponent* component : components)
        component->CreateSnapshot();
}

void EntityViewElementBase::RollbackToSnapshot()
{
    RollbackViewBase::RollbackToSnapshot();
    SetParentElement(_snapshotAttachment.parent.Get());
    _attachment = _snapshotAttachment;
    for (RollbackEntityViewComponent* component : components)
        component->RollbackToSnapshot();
}

bool EntityViewElementBase::CompleteFrame(float realDeltaTime)
{
    bool isAlive = false;
    for (RollbackEntityViewComponent* component : components)
        isAlive |= component->CompleteFrame(realDeltaTime);
    return isAlive;
}

void EntityViewElementBase::OnWillDestroy()
{
    DetachAllChildren();
    SetParentElement(nullptr);
    for (RollbackEntityViewComponent* component : components)
        component->OnWillDestroy();
}

void EntityViewElementBase::DestroyInternal()
{
    for (RollbackEntityViewComponent* component : components)
        component->DestroyInternal();
    RollbackViewBase::DestroyInternal();
}

void EntityViewElementBase::ReleaseControl()
{
    if (_attachment.detachOnReleaseControl)
    {
        SetParentElement(nullptr);
        AttachToEntityView();
        SetPose(Object(), _attachment.savedAttachedPose);
    }
    for (RollbackEntityViewComponent* component : components)
        component->ReleaseControl();
}

void EntityViewElementBase::AdvanceTickLifetime(TickAdvanceType tickAdvanceType)
{
    for (RollbackEntityViewComponent* component : components)
        component->AdvanceTickLifetime(tickAdvanceType);
}

SceneObject& EntityViewElementBase::GetTransform(std::string_view) { return Object(); }

void EntityViewElementBase::RegisterToParent(
    EntityViewElementBase& parent, EntityView& entityView, TickCallbackRegister& tickCallbackRegister,
    bool detachOnReleaseControl)
{
    _attachment.entityView = entityView;
    _attachment.detachOnReleaseControl = detachOnReleaseControl;
    SetParentElement(&parent);
    if (detachOnReleaseControl)
        tickCallbackRegister.RegisterAdvanceTickCallback<&EntityViewElementBase::SaveAttachedPose>(*this);
}

void EntityViewElementBase::UnregisterToParent()
{
    if (!_attachment.parent)
        return;
    SetParentElement(nullptr);
    _attachment.entityView = nullptr;
    _attachment.detachOnReleaseControl = false;
}

void EntityViewElementBase::SetParentElement(EntityViewElementBase* parent)
{
    EntityViewElementBase* former = _attachment.parent.Get();
    if (former == parent)
        return;
    if (former)
        std::erase(former->_children, this);
    _attachment.parent = parent;
    if (parent)
        parent->_children.push_back(this);
}

void EntityViewElementBase::AttachToEntityView()
{
    if (_attachment.entityView)
        Object().SetParent(&_attachment.entityView->Object(), Keep::Place);
}

// Moves attached elements to the entity view, because they may outlive this element.
void EntityViewElementBase::DetachAllChildren()
{
    for (EntityViewElementBase* child : std::exchange(_children, {}))
    {
        child->_attachment.parent = nullptr;
        child->AttachToEntityView();
    }
}

void EntityViewElementBase::SaveAttachedPose() { _attachment.savedAttachedPose = GetPose(Object()); }

EntityViewElementBase* RollbackEntityViewComponent::Parent()
{
    if (!_parent)
        _parent = Object().Find<EntityViewElementBase>();
    return _parent.Get();
}

float RollbackEntityViewComponent::GetFadeInFactor()
{
    const EntityViewElementBase* parent = Parent();
    return parent ? parent->GetFadeInFactor() : 1;
}

float RollbackEntityViewComponent::GetFadeOutFactor()
{
    const EntityViewElementBase* parent = Parent();
    return parent ? parent->GetFadeOutFactor() : 1;
}

void SetLayerRecursively(SceneObject& object, int layer)
{
    object.SetLayer(layer);
    for (const auto& child : object.Children())
        SetLayerRecursively(*child, layer);
}

} // namespace ZUB
