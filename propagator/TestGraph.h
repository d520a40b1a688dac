#pragma once

#include "platform/base/Bin.h"
#include "platform/reactive/CompositeDisposable.h"
#include "propagator/NodeGraph.h"
#include "propagator/NodeGroupComposer.h"

#include <string>
#include <vector>

namespace Propagator
{

// For tests: a graph with its node groups, and a log that nodes write with Say.
struct TestGraph
{
    ~TestGraph()
    {
        disposables.Dispose();
        Platform::Bin::Empty();
    }

    // Composes a group with compose(NodeGroupComposer&). The priorities of its nodes come from the interval.
    template <typename Compose>
    void Build(Compose compose, PriorityInterval interval = {1000, 1000000})
    {
        AutoPriorityProvider provider(interval);
        NodeGroupComposer composer(graph, provider, disposables);
        compose(composer);
    }

    // Runs one pass and returns what the nodes logged in it.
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
