#pragma once

#include "framework/navigation/NavigationNodeBase.h"
#include "framework/navigation/NodeMessageHandler.h"

namespace ZUB
{

// A screen: waits for the player's messages and leaves when a handler returns a command, or on BackMessage. Its own
// handlers take precedence over the tree's. Messages that arrive while a handler runs are lost.
class NavigationNode : public NavigationNodeBase
{
public:
    explicit NavigationNode(const NodePlace& place);

    // See CompositeNodeMessageHandlerAsync::Add for a handler's possible signatures.
    template <PlainMessage T, typename Handler>
    void AddMessageHandler(Handler handler)
    {
        _localMessageHandlers.Add<T>(std::move(handler));
    }

protected:
    Platform::Task<>
    HandleMessage(NodeExecutionEnvironment& environment, Platform::CancellationToken cancellation) override;

private:
    std::vector<Platform::TypeId> AwaitedMessages() const;

    CompositeNodeMessageHandlerAsync _localMessageHandlers;
    const CompositeNodeMessageHandlerAsync& _navigationTreeMessageHandlers;
};

} // namespace ZUB
