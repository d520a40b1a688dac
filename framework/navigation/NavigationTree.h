#pragma once

#include "framework/navigation/NavigationNodeBase.h"
#include "framework/navigation/NodeMessageHandler.h"

#include <memory>
#include <vector>

namespace ZUB
{

// Owns all navigation nodes of the app: its screens, and the operations between them.
class NavigationTree
{
public:
    class Builder;

    // Executes this command, and runs until a command leads out of the tree. The container is the root's scope.
    Platform::Task<>
    Run(NavigationCommand command, std::shared_ptr<Platform::Scope> container,
        Platform::CancellationToken cancellation);

private:
    std::vector<std::unique_ptr<NavigationNodeBase>> _nodes;
    CompositeNodeMessageHandlerAsync _messageHandlers;
    NavigationNodeBase* _root = nullptr;
};

// Makes the nodes from the leaves to the root:
//     auto& audio = builder.Add<AudioSettingsNode>();
//     auto& settings = builder.Add<SettingsNode>({audio, video});
//     builder.AddMessageHandler<OpenSettingsMessage>(CommandTo{settings});
class NavigationTree::Builder
{
public:
    Builder() : _tree(std::make_unique<NavigationTree>()) {}

    // Calls the node's constructor with a NodePlace, followed by the arguments. A node may have several parents.
    template <typename TNode, typename... Arguments>
    TNode& Add(NavigationNodes children = {}, Arguments&&... arguments)
    {
        auto node = std::make_unique<TNode>(
            NodePlace{std::move(children), _exceptionNode, &_tree->_messageHandlers},
            std::forward<Arguments>(arguments)...);
        auto& added = *node;
        _tree->_nodes.push_back(std::move(node));
        return added;
    }

    // Receives the failures of all nodes that are added from now on.
    void SetExceptionNode(ExceptionNodeBase& node) { _exceptionNode = &node; }

    // Applies to every screen that has no handler of its own for T. See CompositeNodeMessageHandlerAsync::Add for a
    // handler's possible signatures.
    template <PlainMessage T, typename Handler>
    void AddMessageHandler(Handler handler)
    {
        _tree->_messageHandlers.Add<T>(std::move(handler));
    }

    std::unique_ptr<NavigationTree> Build(NavigationNodeBase& root)
    {
        _tree->_root = &root;
        return std::move(_tree);
    }

private:
    std::unique_ptr<NavigationTree> _tree;
    ExceptionNodeBase* _exceptionNode = nullptr;
};

} // namespace ZUB
