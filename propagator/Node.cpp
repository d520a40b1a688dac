#include "propagator/Node.h"

#include "propagator/NodeGraph.h"

namespace Propagator
{

Node::Node(Propagator::NodeGraph& graph, bool isDelayed)
    : _nodeGraph(&graph), _id(graph.GetNewUniqueId()), _isDelayed(isDelayed)
{}

Node::~Node() { Node::Dispose(); }

DirtyQueue* Node::Queue() const
{
    return _nodeGraph && _priorityInterval.IsValid() ? &_nodeGraph->QueueFor(*this) : nullptr;
}

void Node::Enqueue()
{
    if (DirtyQueue* queue = Queue())
        queue->Add(*this);
}

void Node::Dequeue()
{
    if (DirtyQueue* queue = Queue(); queue && _isDirty)
        queue->Remove(*this);
}

void Node::ChangePriority(Propagator::PriorityInterval interval)
{
    if (interval == _priorityInterval)
        return;
    Dequeue();
    _priorityInterval = interval;
    if (_isDirty)
        Enqueue();
}

void Node::Dispose()
{
    Dequeue();
    _nodeGraph = nullptr;
}

} // namespace Propagator
