#pragma once

#include "platform/reactive/DisposableHandle.h"
#include "propagator/ParentNode.h"

#include <functional>
#include <memory>
#include <utility>

namespace Propagator
{

template <typename TContext>
class DynamicNode;

// For classes that request node groups at any time. Inject is called each time the DynamicNode runs. The class may
// keep a weak pointer to the node, and request groups until the node is disposed.
template <typename TContext>
class IInjectDynamicNode
{
public:
    virtual ~IInjectDynamicNode() = default;
    virtual void Inject(DynamicNode<TContext>& dynamicNode) = 0;
};

// Builds child groups when other code requests them, and passes the context to their factories.
template <typename TContext>
class DynamicNode final : public ParentNode, public std::enable_shared_from_this<DynamicNode<TContext>>
{
public:
    // Passes the node to the code that will request groups.
    using Inject = std::function<void(DynamicNode& node)>;

    DynamicNode(Propagator::NodeGraph& nodeGraph, TContext context, Inject inject)
        : ParentNode(nodeGraph, {}), _context(std::move(context)), _inject(std::move(inject))
    {}

    void Update() override { _inject(*this); }

    // The group lasts until the handle or the node is disposed.
    Platform::DisposableHandle
    RequestInstance(const std::function<void(NodeGroupComposer& composer, const TContext& context)>& factory)
    {
        if (IsDisposed())
            return {};
        auto child = AddChild([&](NodeGroupComposer& composer) { factory(composer, _context); });
        return Platform::DisposableHandle([node = this->weak_from_this(), child = std::move(child)] {
            if (const auto self = node.lock())
                self->RemoveChild(child);
        });
    }

private:
    TContext _context;
    Inject _inject;
};

} // namespace Propagator
