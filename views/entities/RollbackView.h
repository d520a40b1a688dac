#pragma once

#include "platform/scene/Component.h"
#include "platform/scene/Pose.h"
#include "views/entities/TickTime.h"

#include <string>

namespace ZUB
{

class TickCallbackRegister;

// A view of a part of the battle, which rolls back along with it. Each frame, the simulation rolls back to its last
// confirmed tick, runs the ticks that have been confirmed since, and predicts the rest:
//
//     RollbackToSnapshot, Tick (confirmed) …, CreateSnapshot if any tick was confirmed, Tick (predicted) …,
//     CompleteFrame
class IRollbackView
{
public:
    virtual ~IRollbackView() = default;

    // Advances by one tick. Returns false once nothing is left to show: a released view can be destroyed then.
    virtual bool Tick(TickInfo tickInfo, TickCallbackRegister& tickCallbackRegister) = 0;
    virtual void CreateSnapshot() = 0;
    virtual void RollbackToSnapshot() = 0;
    // Advances what runs in real time instead of ticks. Returns false once a mispredicted view has faded out.
    virtual bool CompleteFrame(float realDeltaTime) = 0;

    // Detaches from other views, then destroys its own objects. In a tree, all views detach before any
    // is destroyed.
    void Destroy()
    {
        OnWillDestroy();
        DestroyInternal();
    }
    virtual void OnWillDestroy() = 0;
    virtual void DestroyInternal() = 0;

    // Ticks the whole tree of views. Call this for its root.
    void Tick(TickInfo tickInfo);
};

// A view that its parent drives until the parent calls ReleaseControl. From then on, the view plays out on its own.
class IControllableView
{
public:
    virtual void ReleaseControl() = 0;

protected:
    ~IControllableView() = default;
};

class ITickLifetimeView
{
public:
    virtual void AdvanceTickLifetime(TickAdvanceType tickAdvanceType) = 0;

protected:
    ~ITickLifetimeView() = default;
};

// Identifies a child within its parent, also across rollbacks.
template <typename TSuffix>
struct InstanceId
{
    std::string id;
    TSuffix suffix{};

    friend bool operator==(const InstanceId&, const InstanceId&) = default;
};

// A view with a scene object of its own, whose parent and pose roll back.
class RollbackViewBase : public Platform::Component, public IRollbackView
{
public:
    using IRollbackView::Tick;

    void CreateSnapshot() override;
    void RollbackToSnapshot() override;
    void OnWillDestroy() override {}
    void DestroyInternal() override;
    // Forgets the snapshot.
    virtual void ResetView();

protected:
    bool HasSnapshot() const { return _hasSnapshot; }

private:
    bool _hasSnapshot = false;
    Platform::Ref<Platform::SceneObject> _snapshotParent;
    // Local pose, relative to the parent, which is rolled back as well.
    Platform::Pose _snapshotPose;
};

// A component of a view, on the view's own object.
class RollbackViewComponentBase : public Platform::Component, public IRollbackView
{
public:
    using IRollbackView::Tick;

    void OnWillDestroy() override {}
    void DestroyInternal() override {}
};

} // namespace ZUB
