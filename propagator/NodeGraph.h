#pragma once

#include "propagator/DirtyQueue.h"

namespace Propagator
{

// The program's one reactive graph. It must outlive its nodes.
class NodeGraph
{
public:
    NodeGraph() = default;
    NodeGraph(const NodeGraph&) = delete;
    NodeGraph& operator=(const NodeGraph&) = delete;

    // Runs the dirty nodes: first the delayed ones, then the others, until none of the others is left. What a node
    // throws ends the pass; the rest runs in the next one.
    void Propagate(bool includeDelayed);

    // From 1 on, never given twice.
    int GetNewUniqueId() { return ++_lastId; }

private:
    friend class Node;

    DirtyQueue& QueueFor(const Node& node) { return node.IsDelayed() ? _delayed : _normal; }

    DirtyQueue _normal;
    DirtyQueue _delayed;
    int _lastId = 0;
};

} // namespace Propagator
