#pragma once

#include "framework/navigation/NavigationNodeBase.h"

namespace ZUB
{

// A node that only leads to its children. By default, a command to the hub itself enters the first child, and the hub
// is left when a child is left.
class NavigationHubNode : public NavigationNodeBase
{
public:
    explicit NavigationHubNode(const NodePlace& place);

    NavigationCommandFactory enterCommandFactory;
    NavigationCommandFactory nextCommandFactory = NavigationCommand::Back;

protected:
    Platform::Task<>
    HandleMessage(NodeExecutionEnvironment& environment, Platform::CancellationToken cancellation) override;
};

} // namespace ZUB
