#pragma once

#include "platform/container/EntryPoints.h"
#include "platform/container/Inject.h"
#include "propagator/NodeGraph.h"

namespace ZUB
{

// Runs the graph's pass after each frame's update.
class NodeGraphUpdater final : public Platform::IPostTickable
{
public:
    using Dependencies = Platform::Inject<Propagator::NodeGraph>;
    explicit NodeGraphUpdater(Propagator::NodeGraph& nodeGraph) : _nodeGraph(nodeGraph) {}

    void PostTick() override { _nodeGraph.Propagate(true); }

private:
    Propagator::NodeGraph& _nodeGraph;
};

} // namespace ZUB
