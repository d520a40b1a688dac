#pragma once

#include "platform/base/Disposable.h"
#include "platform/reactive/Notifier.h"
#include "propagator/Priority.h"

namespace Propagator
{

class DirtyQueue;
class NodeGraph;

// One unit of recomputation. A dirty node with a valid priority interval runs in the next pass, ordered by the
// interval's start, then by age. New nodes are dirty. A node may be disposed at any time, even by itself while it runs.
class Node : public Platform::IObserver, public Platform::IDisposable
{
public:
    ~Node() override;
    Node(const Node&) = delete;
    Node& operator=(const Node&) = delete;

    // Null once the node is disposed.
    Propagator::NodeGraph* NodeGraph() const { return _nodeGraph; }
    int Id() const { return _id; }
    bool IsDelayed() const { return _isDelayed; }
    Propagator::PriorityInterval PriorityInterval() const { return _priorityInterval; }
    Propagator::Priority Priority() const { return _priorityInterval.Start(); }

    void SetDirty()
    {
        if (_isDirty)
            return;
        _isDirty = true;
        Enqueue();
    }
    // Called when a value that the node observes has changed.
    void OnNext() final { SetDirty(); }

    // Changes when the node runs within a pass. With an invalid interval it doesn't run, but can still be dirty.
    virtual void ChangePriority(Propagator::PriorityInterval interval);
    void Suspend() { ChangePriority(PriorityInterval::Suspended()); }

    // The node's work. Only the graph calls it.
    virtual void Update() = 0;

    void Dispose() override;

protected:
    // A delayed node that is dirtied in the course of a pass waits for the start of the next one.
    explicit Node(Propagator::NodeGraph& graph, bool isDelayed = false);

private:
    friend class DirtyQueue;
    friend class Propagator::NodeGraph;

    void Enqueue();
    void Dequeue();

    // The queue for this node while it is dirty; null without a graph or a valid interval.
    DirtyQueue* Queue() const;

    void ResetDirtyAndUpdate()
    {
        _isDirty = false;
        Update();
    }

    Propagator::NodeGraph* _nodeGraph;
    Node* _previous = nullptr;
    Node* _next = nullptr;
    int _heapIndex = -1;
    int _id;
    Propagator::PriorityInterval _priorityInterval;
    bool _isDirty = true;
    bool _isDelayed;
};

} // namespace Propagator
