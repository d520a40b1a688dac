#pragma once

#include "framework/navigation/NavigationNodeBase.h"

namespace ZUB
{

// Leads on: into its first child when it is the target itself, and out again when a child is left.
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
