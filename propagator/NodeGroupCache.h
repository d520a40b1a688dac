#pragma once

#include "propagator/NodeGroupComposer.h"
#include "propagator/SharedNodeGroup.h"

#include <functional>
#include <map>
#include <memory>
#include <utility>
#include <variant>

namespace Propagator
{

// Reference-counted groups, one for each input: built for the first requester, disposed with the last. Call Execute
// while composing, before you make the nodes that read the output.
template <typename TInput, typename TOutput = void>
class NodeGroupCache
{
public:
    using Factory = std::function<TOutput(NodeGroupComposer& composer, const TInput& input)>;

    explicit NodeGroupCache(Factory factory) : _factory(std::move(factory)) {}
    NodeGroupCache(const NodeGroupCache&) = delete;
    NodeGroupCache& operator=(const NodeGroupCache&) = delete;

    TOutput Execute(NodeGroupComposer& composer, const TInput& input)
    {
        auto found = _instances->find(input);
        if (found == _instances->end())
        {
            auto group = std::make_shared<SharedNodeGroup>([instances = std::weak_ptr(_instances), input] {
                if (const auto remaining = instances.lock())
                    remaining->erase(input);
            });
            NodeGroupComposer own(composer.NodeGraph(), group->PriorityProvider(), group->DisposableObjects());
            TOutput output = _factory(own, input);
            found = _instances->emplace(input, Instance{std::move(group), std::move(output)}).first;
        }
        const Instance instance = found->second;
        instance.group->AddRequest(composer);
        return instance.output;
    }

private:
    struct Instance
    {
        std::shared_ptr<SharedNodeGroup> group;
        TOutput output;
    };

    Factory _factory;
    // Shared, because requests can outlive the cache.
    std::shared_ptr<std::map<TInput, Instance>> _instances = std::make_shared<std::map<TInput, Instance>>();
};

// The form without an input: NodeGroupCache<TOutput>.
template <typename TOutput>
class NodeGroupCache<TOutput, void>
{
public:
    using Factory = std::function<TOutput(NodeGroupComposer& composer)>;

    explicit NodeGroupCache(Factory factory)
        : _cache(
              [factory = std::move(factory)](NodeGroupComposer& composer, std::monostate) { return factory(composer); })
    {}

    TOutput Execute(NodeGroupComposer& composer) { return _cache.Execute(composer, {}); }

private:
    NodeGroupCache<std::monostate, TOutput> _cache;
};

} // namespace Propagator
