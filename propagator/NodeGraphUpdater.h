#pragma once

#include "platform/container/EntryPoints.h"
#include "platform/container/Inject.h"
#include "propagator/NodeGraph.h"

namespace ZUB
{

// Lets everything that changed during the frame's update settle.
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
