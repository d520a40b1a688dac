#include "framework/navigation/NavigationHubNode.h"

namespace ZUB
{

NavigationHubNode::NavigationHubNode(const NodePlace& place)
    : NavigationNodeBase(place), EnterCommandFactory(NavigationCommand::Back)
{
    if (!place.children.empty())
        EnterCommandFactory = CommandTo{place.children.front()};
}

Platform::Task<> NavigationHubNode::HandleMessage(NodeExecutionEnvironment& environment, Platform::CancellationToken)
{
    if (!environment.Command)
        environment.Command = NextCommandFactory();
    else if (environment.Command.Node() == this)
        environment.Command = EnterCommandFactory();
    return {};
}

} // namespace ZUB
