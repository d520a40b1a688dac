#pragma once

#include "views/entities/ChildViews.h"

#include <utility>

namespace ZUB
{

// A rollback view with child views, which are created and destroyed during the battle.
template <typename TChildViewBase, typename TSuffix>
class CompositeRollbackViewBase : public RollbackViewBase
{
public:
    using RollbackViewBase::Tick;

    bool Tick(TickInfo tickInfo, TickCallbackRegister& tickCallbackRegister) override
    {
        return _children.Tick(
            tickInfo, tickCallbackRegister,
            [&](auto& output) { TickAllControlled(tickInfo, tickCallbackRegister, output); },
            [&](TChildViewBase& child) { PreTickReleased(child, tickInfo, tickCallbackRegister); });
    }
    void CreateSnapshot() override
    {
        RollbackViewBase::CreateSnapshot();
        _children.CreateSnapshot();
    }
    void RollbackToSnapshot() override
    {
        RollbackViewBase::RollbackToSnapshot();
        _children.RollbackToSnapshot();
    }
    bool CompleteFrame(float realDeltaTime) override { return _children.CompleteFrame(realDeltaTime); }
    void OnWillDestroy() override
    {
        _children.OnWillDestroy();
        RollbackViewBase::OnWillDestroy();
    }
    void DestroyInternal() override
    {
        _children.DestroyInternal();
        RollbackViewBase::DestroyInternal();
    }
    // Destroys all children, but not the view itself.
    void ResetView() override
    {
        _children.OnWillDestroy();
        _children.DestroyInternal();
        RollbackViewBase::ResetView();
    }

    template <typename TChildView>
    TChildView* TryGetChildView(const InstanceId<TSuffix>& instanceId) const
    {
        return _children.template TryGetChildView<TChildView>(instanceId);
    }
    template <typename TChildView, typename Create>
    TChildView* CreateOrRecreateChildView(const InstanceId<TSuffix>& instanceId, const Create& createChildView)
    {
        return _children.template CreateOrRecreateChildView<TChildView>(instanceId, createChildView);
    }
    template <typename TChildView, typename Create>
    TChildView*
    GetOrCreateChildView(const InstanceId<TSuffix>& instanceId, const Create& createChildView, bool& existingInstance)
    {
        return _children.template GetOrCreateChildView<TChildView>(instanceId, createChildView, existingInstance);
    }

protected:
    // Ticks every child that exists on this tick, and appends it to the output.
    virtual void TickAllControlled(
        TickInfo tickInfo, TickCallbackRegister& tickCallbackRegister,
        std::vector<TChildViewBase*>& outputControlledViews) = 0;
    // Called before each tick of a released child, to advance its time.
    virtual void
    PreTickReleased(TChildViewBase& releasedChild, TickInfo tickInfo, TickCallbackRegister& tickCallbackRegister) = 0;

private:
    ChildViews<TChildViewBase, TSuffix> _children;
};

} // namespace ZUB
