#pragma once

#include "propagator/DirtyQueue.h"

#include <exception>

namespace Propagator
{

// The program's reactive graph: runs nodes again after the values that they read have changed. Must outlive its nodes.
class NodeGraph
{
public:
    NodeGraph() = default;
    NodeGraph(const NodeGraph&) = delete;
    NodeGraph& operator=(const NodeGraph&) = delete;

    // Runs the dirty nodes: first the delayed ones, then the normal ones until none is dirty. A node that throws
    // doesn't stop the others: the first exception is rethrown at the end, the rest are logged.
    void Propagate(bool includeDelayed);

    // Ids start at 1 and are never reused.
    int GetNewUniqueId() { return ++_lastId; }

private:
    friend class Node;

    static void Run(DirtyQueue& queue, std::exception_ptr& firstFailure);

    DirtyQueue& QueueFor(const Node& node) { return node.IsDelayed() ? _delayed : _normal; }

    DirtyQueue _normal;
    DirtyQueue _delayed;
    int _lastId = 0;
};

} // namespace Propagator
