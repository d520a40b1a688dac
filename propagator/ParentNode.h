#pragma once

#include "propagator/Node.h"
#include "propagator/SmartObservableSubscriptions.h"

#include <functional>
#include <initializer_list>
#include <memory>
#include <vector>

namespace Propagator
{

class NodeGroup;
class NodeGroupComposer;

// Base of the nodes that build and dispose child groups while the graph runs. A child group gets this node's whole
// interval: its nodes run after this node, and before the nodes in later slots of this node's group.
class ParentNode : public Node
{
public:
    // Also changes the children's intervals, without rebuilding the children.
    void ChangePriority(Propagator::PriorityInterval interval) override;
    void Dispose() override;

protected:
    using Build = std::function<void(NodeGroupComposer& composer)>;

    ParentNode(Propagator::NodeGraph& nodeGraph, std::initializer_list<IObservable*> dependencies);
    ~ParentNode() override;

    // Appends a child. It is disposed again if its build throws or disposes this node.
    std::shared_ptr<NodeGroup> AddChild(const Build& build);
    void RemoveChild(std::size_t index);
    // Does nothing if the child has been removed already.
    void RemoveChild(const std::shared_ptr<NodeGroup>& child);
    std::size_t ChildCount() const { return _children.size(); }
    bool IsDisposed() const { return !NodeGraph(); }

private:
    SmartObservableSubscriptions _subscriptions;
    std::vector<std::shared_ptr<NodeGroup>> _children;
};

} // namespace Propagator
