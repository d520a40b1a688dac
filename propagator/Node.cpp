#include "propagator/Node.h"

#include "propagator/NodeGraph.h"

namespace Propagator
{

Node::Node(Propagator::NodeGraph& graph, bool isDelayed)
    : _nodeGraph(&graph), _id(graph.GetNewUniqueId()), _isDelayed(isDelayed)
{}

Node::~Node() { Node::Dispose(); }

void Node::Enqueue()
{
    if (_queue)
        _queue->Add(*this);
}

void Node::ChangePriority(Propagator::PriorityInterval interval)
{
    if (interval == _priorityInterval)
        return;
    if (_queue && _isDirty)
        _queue->Remove(*this);
    _priorityInterval = interval;
    _queue = _nodeGraph && interval.IsValid() ? &_nodeGraph->QueueFor(_isDelayed) : nullptr;
    if (_isDirty)
        Enqueue();
}

void Node::Dispose()
{
    if (_queue && _isDirty)
        _queue->Remove(*this);
    _queue = nullptr;
    _nodeGraph = nullptr;
}

} // namespace Propagator
