#include "framework/navigation/NavigationLeafNodes.h"

namespace ZUB
{

using Platform::CancellationToken;
using Platform::Task;

Task<> NavigationLeafNodeBase::HandleMessage(NodeExecutionEnvironment& environment, CancellationToken cancellation)
{
    if (environment.command.Node() == this)
        environment.command = co_await Execute(environment.command, environment.Container(), cancellation);
    else
        environment.command = {};
}

Task<NavigationCommand> SimpleRedirectNode::Execute(NavigationCommand, Platform::Scope&, CancellationToken)
{
    return Task<NavigationCommand>::FromResult(nextCommandFactory());
}

} // namespace ZUB
