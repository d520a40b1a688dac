#include "views/entities/RollbackView.h"

#include "views/entities/TickCallbackRegister.h"

#include <algorithm>
#include <memory>

namespace ZUB
{

using Platform::Keep;

void IRollbackView::Tick(TickInfo tickInfo)
{
    // Pooled, so that ticks allocate nothing. A tree that ticks during another tree's tick gets its own register.
    static std::vector<std::unique_ptr<TickCallbackRegister>> s_idle;
    struct Lease
    {
        Lease()
            : tickCallbackRegister(s_idle.empty() ? std::make_unique<TickCallbackRegister>() : std::move(s_idle.back()))
        {
            if (!s_idle.empty())
                s_idle.pop_back();
        }
        ~Lease()
        {
            tickCallbackRegister->Clear();
            s_idle.push_back(std::move(tickCallbackRegister));
        }
        std::unique_ptr<TickCallbackRegister> tickCallbackRegister;
    } lease;
    Tick(tickInfo, *lease.tickCallbackRegister);
    lease.tickCallbackRegister->RunCallbacks();
}

void RollbackViewBase::CreateSnapshot()
{
    _hasSnapshot = true;
    _snapshotParent = Object().Parent();
    _snapshotPose = GetLocalPose(Object());
}

void RollbackViewBase::RollbackToSnapshot()
{
    Platform::SceneObject* parent = _snapshotParent.Get();
    // A view that was created by the prediction has no snapshot: it becomes a root object, and stays in place.
    if (parent != Object().Parent())
        Object().SetParent(parent, Keep::Place);
    const bool hasLostParent = !parent && _snapshotParent != Platform::Ref<Platform::SceneObject>();
    if (_hasSnapshot && !hasLostParent)
        SetLocalPose(Object(), _snapshotPose);
}

void RollbackViewBase::DestroyInternal() { Platform::Destroy(Object()); }

void RollbackViewBase::ResetView()
{
    _hasSnapshot = false;
    _snapshotParent = nullptr;
    _snapshotPose = {};
}

void TickCallbackRegister::RunIKCallbacks()
{
    // Insertion sort, because it allocates nothing, and the few steps are mostly in order already.
    for (auto step = _ikCallbacks.begin(); step != _ikCallbacks.end(); ++step)
        std::rotate(
            std::ranges::upper_bound(_ikCallbacks.begin(), step, step->priority, {}, &IKStepExecution::priority), step,
            step + 1);
    for (int i = 0; i < _ikIterations; ++i)
        for (const IKStepExecution& one : _ikCallbacks)
            one.step->Execute(*one.element, *one.entityView, one.weight);
}

void TickCallbackRegister::Clear()
{
    _ikIterations = 1;
    _ikCallbacks.clear();
    _poseCallbacks.clear();
    _advanceTickCallbacks.clear();
}

} // namespace ZUB
