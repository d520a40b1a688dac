#pragma once

#include "platform/scene/Component.h"
#include "platform/scene/Pose.h"
#include "views/entities/TickTime.h"

#include <string>

namespace ZUB
{

class TickCallbackRegister;

// What shows a part of the battle, and goes back along with it. Each frame, the simulation returns to its last
// confirmed tick, runs the ticks that are confirmed by now, and predicts the rest:
//
//     RollbackToSnapshot, Tick (confirmed) …, CreateSnapshot if there was one, Tick (predicted) …, CompleteFrame
class IRollbackView
{
public:
    virtual ~IRollbackView() = default;

    // One tick of the simulation. False when nothing is left to be seen: who was released may go then.
    virtual bool Tick(TickInfo tickInfo, TickCallbackRegister& tickCallbackRegister) = 0;
    virtual void CreateSnapshot() = 0;
    virtual void RollbackToSnapshot() = 0;
    // For what runs in real time, in seconds. False when nothing is left of what should never have been.
    virtual bool CompleteFrame(float realDeltaTime) = 0;

    // Lets go of others, then of itself. In a tree, all do the first before any does the second.
    void Destroy()
    {
        OnWillDestroy();
        DestroyInternal();
    }
    virtual void OnWillDestroy() = 0;
    virtual void DestroyInternal() = 0;

    // A tick of a whole tree, from its root.
    void Tick(TickInfo tickInfo);
};

// For parents: the child isn't produced any more, and runs down by itself from now on.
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

// Names a child within its parent, across all rollbacks.
template <typename TSuffix>
struct InstanceId
{
    std::string id;
    TSuffix suffix{};

    friend bool operator==(const InstanceId&, const InstanceId&) = default;
};

// A view with a scene object of its own, which keeps its place in the scene.
class RollbackViewBase : public Platform::Component, public IRollbackView
{
public:
    using IRollbackView::Tick;

    void CreateSnapshot() override;
    void RollbackToSnapshot() override;
    void OnWillDestroy() override {}
    void DestroyInternal() override;
    // As if no snapshot had ever been taken.
    virtual void ResetView();

protected:
    bool HasSnapshot() const { return _hasSnapshot; }

private:
    bool _hasSnapshot = false;
    Platform::Ref<Platform::SceneObject> _snapshotParent;
    // In the parent, which is rolled back as well.
    Platform::Pose _snapshotPose;
};

// A part of a view that lies on the view's own object.
class RollbackViewComponentBase : public Platform::Component, public IRollbackView
{
public:
    using IRollbackView::Tick;

    void OnWillDestroy() override {}
    void DestroyInternal() override {}
};

} // namespace ZUB
