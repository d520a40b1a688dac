#pragma once

#include "views/entities/ChildViews.h"
#include "views/entities/EntityViewElementBase.h"

namespace ZUB
{

// An element made of child elements, which it controls and releases as an entity does with its elements (ChildViews.h).
// It's alive as long as any child is.
class CompositeEntityViewElement : public EntityViewElementBase
{
public:
    using EntityViewElementBase::Tick;

    bool Tick(TickInfo tickInfo, TickCallbackRegister& tickCallbackRegister) override
    {
        const bool isAlive = EntityViewElementBase::Tick(tickInfo, tickCallbackRegister);
        const bool hasChildren = _children.Tick(
            tickInfo, tickCallbackRegister,
            [&](auto& output) { TickAllControlled(tickInfo, tickCallbackRegister, output); },
            [&](EntityViewElementBase& child) { PreTickReleased(child); });
        return isAlive || hasChildren;
    }
    void CreateSnapshot() override
    {
        EntityViewElementBase::CreateSnapshot();
        _children.CreateSnapshot();
    }
    void RollbackToSnapshot() override
    {
        EntityViewElementBase::RollbackToSnapshot();
        _children.RollbackToSnapshot();
    }
    bool CompleteFrame(float realDeltaTime) override
    {
        const bool isAlive = EntityViewElementBase::CompleteFrame(realDeltaTime);
        return _children.CompleteFrame(realDeltaTime) || isAlive;
    }
    void OnWillDestroy() override
    {
        EntityViewElementBase::OnWillDestroy();
        _children.OnWillDestroy();
    }
    void DestroyInternal() override
    {
        _children.DestroyInternal();
        EntityViewElementBase::DestroyInternal();
    }

    template <typename TChildView, typename Create>
    TChildView* GetOrCreateChildView(const InstanceId<std::string>& instanceId, const Create& createChildView)
    {
        bool existingInstance = false;
        return _children.GetOrCreateChildView<TChildView>(instanceId, createChildView, existingInstance);
    }

protected:
    virtual void TickAllControlled(
        TickInfo tickInfo, TickCallbackRegister& tickCallbackRegister,
        std::vector<EntityViewElementBase*>& outputControlledViews) = 0;
    virtual void PreTickReleased(EntityViewElementBase& releasedChild) = 0;

private:
    ChildViews<EntityViewElementBase, std::string> _children;
};

} // namespace ZUB
