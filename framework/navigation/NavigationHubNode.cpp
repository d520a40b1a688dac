#include "framework/navigation/NavigationHubNode.h"

namespace ZUB
{

NavigationHubNode::NavigationHubNode(const NodePlace& place)
    : NavigationNodeBase(place), enterCommandFactory(NavigationCommand::Back)
{
    if (!place.children.empty())
        enterCommandFactory = CommandTo{place.children.front()};
}

Platform::Task<> NavigationHubNode::HandleMessage(NodeExecutionEnvironment& environment, Platform::CancellationToken)
{
    if (!environment.command)
        environment.command = nextCommandFactory();
    else if (environment.command.Node() == this)
        environment.command = enterCommandFactory();
    return {};
}

} // namespace ZUB
