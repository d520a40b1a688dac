#include "framework/navigation/NavigationNodeBase.h"

#include "framework/navigation/ExceptionNodeBase.h"
#include "framework/navigation/NavigationNodeHooks.h"
#include "platform/base/Log.h"
#include "platform/base/TypeName.h"
#include "platform/container/ScopeBuilder.h"
#include "propagator/Priority.h"

namespace ZUB
{

using Platform::CancellationToken;
using Platform::Scope;
using Platform::ScopeBuilder;
using Platform::Task;

namespace
{

// Opens a scope for one visit. Its models share a priority interval that skips the first sixteenth of the parent's, so
// that they are updated after the parent's models.
template <typename Configure>
std::shared_ptr<Scope> CreateChildScope(Scope& parent, std::string name, const Configure& configure)
{
    return parent.CreateChild(std::move(name), [&](Scope& parent, ScopeBuilder& builder) {
        const auto interval = parent.Resolve<Propagator::PriorityInterval>();
        builder.RegisterInstance(interval->CreateRangeWithCapacity(16).SkipFromStart(1).ToInterval());
        configure(parent, builder);
    });
}

} // namespace

NavigationNodeBase::NavigationNodeBase(const NodePlace& place)
    : _children(place.children), _exceptionNode(place.exceptionNode), _descendants{this}
{
    for (const NavigationNodeBase& child : _children)
        for (const auto* descendant : child._descendants)
            if (std::ranges::find(_descendants, descendant) == _descendants.end())
                _descendants.push_back(descendant);

    // The exception node is a child but not a descendant, so that commands to the exception node enter it from here,
    // not through another child.
    if (_exceptionNode)
        _children.emplace_back(*_exceptionNode);
}

Task<NavigationCommand>
NavigationNodeBase::Run(NavigationCommand command, std::shared_ptr<Scope> container, CancellationToken cancellation)
{
    // By the time a failure arrives here, the visit's screens and subscriptions are gone.
    try
    {
        co_return co_await Visit(std::move(command), std::move(container), std::move(cancellation));
    }
    catch (const Platform::OperationCancelled&)
    {
        throw;
    }
    catch (...)
    {
        if (!_exceptionNode)
            throw;
        co_return _exceptionNode->CreateCommand(std::current_exception());
    }
}

Task<NavigationCommand>
NavigationNodeBase::Visit(NavigationCommand command, std::shared_ptr<Scope> container, CancellationToken cancellation)
{
    cancellation.ThrowIfCancellationRequested();

    const auto& name = Platform::TypeNameOf(*this);
    if (auto* scoped = dynamic_cast<IScopedNavigationNode*>(this))
        container = CreateChildScope(*container, name, [&](Scope& parent, ScopeBuilder& builder) {
            scoped->Configure(command, parent, builder);
        });
    auto localContainer = container;
    if (auto* scoped = dynamic_cast<ILocalScopedNavigationNode*>(this))
        localContainer = CreateChildScope(*container, name + "Local", [&](Scope& parent, ScopeBuilder& builder) {
            scoped->ConfigureLocal(command, parent, builder);
        });

    NodeExecutionEnvironment environment(std::move(command), std::move(localContainer));
    if (auto* starting = dynamic_cast<IOnStartNavigationNode*>(this))
        starting->OnStart(environment);

    for (;;)
    {
        cancellation.ThrowIfCancellationRequested();
        co_await HandleMessage(environment, cancellation);
        cancellation.ThrowIfCancellationRequested();

        if (environment.command.Node() == this)
        {
            Platform::Log::Error(
                "Command node is the same as the current node after handling message. This should not happen. Setting "
                "command to null to prevent an infinite loop.");
            environment.command = {};
        }

        if (auto* child = FindChildTo(environment.command.Node()))
        {
            if (auto* entering = dynamic_cast<IOnWillEnterChildNavigationNode*>(this))
                entering->OnWillEnterChild(environment);
            cancellation.ThrowIfCancellationRequested();

            environment.command = co_await child->Run(environment.command, container, cancellation);
            cancellation.ThrowIfCancellationRequested();
            if (auto* returning = dynamic_cast<IOnWillReturnFromChildNavigationNode*>(this))
                returning->OnWillReturnFromChild(environment);
            continue;
        }

        if (!environment.command.Node())
            environment.command = {}; // so that Back() only leaves this node, not its parent, too
        auto* leaving = dynamic_cast<IOnWillExitNavigationNode*>(this);
        if (!leaving || !co_await leaving->OnWillExit(environment, cancellation))
            co_return std::move(environment.command);
    }
}

NavigationNodeBase* NavigationNodeBase::FindChildTo(const NavigationNodeBase* target) const
{
    for (NavigationNodeBase& child : _children)
        if (std::ranges::find(child._descendants, target) != child._descendants.end())
            return &child;
    return nullptr;
}

} // namespace ZUB
