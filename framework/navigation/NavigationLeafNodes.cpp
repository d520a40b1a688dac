#include "framework/navigation/NavigationLeafNodes.h"

namespace ZUB
{

using Platform::CancellationToken;
using Platform::Task;

Task<> NavigationLeafNodeBase::HandleMessage(NodeExecutionEnvironment& environment, CancellationToken cancellation)
{
    if (environment.Command.Node() == this)
        environment.Command = co_await Execute(environment.Command, environment.Container(), cancellation);
    else
        environment.Command = {};
}

Task<NavigationCommand> SimpleRedirectNode::Execute(NavigationCommand, Platform::Scope&, CancellationToken)
{
    return Task<NavigationCommand>::FromResult(NextCommandFactory());
}

} // namespace ZUB
