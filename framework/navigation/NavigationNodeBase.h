#pragma once

#include "framework/navigation/NavigationCommand.h"
#include "framework/navigation/NodeExecutionEnvironment.h"
#include "platform/async/Task.h"

#include <functional>
#include <memory>
#include <vector>

namespace ZUB
{

class CompositeNodeMessageHandlerAsync;
class ExceptionNodeBase;
class NavigationNodeBase;

using NavigationNodes = std::vector<std::reference_wrapper<NavigationNodeBase>>;

// A node's place in its tree. The tree's builder creates it, and nodes only pass it to their base class.
struct NodePlace
{
    NavigationNodes children;
    ExceptionNodeBase* exceptionNode = nullptr; // receives the node's failures
    const CompositeNodeMessageHandlerAsync* treeMessageHandlers = nullptr;
};

// A node of the navigation tree: a screen, or an operation between screens. It is created once and runs anew at every
// visit, so the state of a visit is kept in the run's scopes and environment, never in the node. Nodes hook into their
// run by implementing NavigationNodeHooks.h.
class NavigationNodeBase
{
public:
    explicit NavigationNodeBase(const NodePlace& place);
    virtual ~NavigationNodeBase() = default;
    NavigationNodeBase(const NavigationNodeBase&) = delete;
    NavigationNodeBase& operator=(const NavigationNodeBase&) = delete;

    // Runs until the node is left. Returns the command that its parent executes next.
    Platform::Task<NavigationCommand>
    Run(NavigationCommand command, std::shared_ptr<Platform::Scope> container,
        Platform::CancellationToken cancellation);

    // A command that leads to this node, with parameters for it.
    template <typename... Parameters>
    NavigationCommand CreateCommand(Parameters... parameters)
    {
        return NavigationCommand(*this, std::move(parameters)...);
    }

protected:
    // Performs one step, and stores the next command in the environment. Called at the start, after each return from a
    // child and after a vetoed exit.
    virtual Platform::Task<>
    HandleMessage(NodeExecutionEnvironment& environment, Platform::CancellationToken cancellation) = 0;

private:
    Platform::Task<NavigationCommand> Visit(
        NavigationCommand command, std::shared_ptr<Platform::Scope> container,
        Platform::CancellationToken cancellation);
    // The child that is the target or its ancestor. Null if there is none, as for Back().
    NavigationNodeBase* FindChildTo(const NavigationNodeBase* target) const;

    NavigationNodes _children;
    ExceptionNodeBase* _exceptionNode;
    std::vector<const NavigationNodeBase*> _descendants; // this node, then its children's descendants
};

using NavigationCommandFactory = std::function<NavigationCommand()>;

// A factory or message handler that always leads to the same node.
struct CommandTo
{
    NavigationNodeBase& node;

    template <typename... Ignored>
    NavigationCommand operator()(const Ignored&...) const
    {
        return node.CreateCommand();
    }
};

} // namespace ZUB
