#pragma once

#include "platform/base/Bin.h"
#include "platform/reactive/CompositeDisposable.h"
#include "propagator/NodeGraph.h"
#include "propagator/NodeGroupComposer.h"

#include <string>
#include <vector>

namespace Propagator
{

// For tests: a graph, what was composed on it, and what its nodes said.
struct TestGraph
{
    ~TestGraph()
    {
        disposables.Dispose();
        Platform::Bin::Empty();
    }

    // compose(NodeGroupComposer&); the group is placed at the end.
    template <typename Compose>
    void Build(Compose compose, PriorityInterval interval = {1000, 1000000})
    {
        AutoPriorityProvider provider(interval);
        NodeGroupComposer composer(graph, provider, disposables);
        compose(composer);
    }

    // What the nodes say in one pass.
    std::string Pass()
    {
        said.clear();
        graph.Propagate(true);
        return said;
    }
    void Say(const std::string& word) { said += (said.empty() ? "" : " ") + word; }

    NodeGraph graph;
    Platform::CompositeDisposable disposables;
    std::string said;
};

} // namespace Propagator
