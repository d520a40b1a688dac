#pragma once

#include "framework/navigation/NavigationNodeBase.h"

namespace ZUB
{

// Only routes to its children: by default, it enters its first child when it is the target itself, and leaves when a
// child has left.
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
