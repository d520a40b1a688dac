#pragma once

#include "framework/navigation/NavigationNodeBase.h"
#include "framework/navigation/NodeMessageHandler.h"

namespace ZUB
{

// A screen: waits for what the player does and leaves when a message handler answers with a command, or on BackMessage.
// Its own handlers are asked before those of the tree. While one of them works, messages are lost to the node.
class NavigationNode : public NavigationNodeBase
{
public:
    explicit NavigationNode(const NodePlace& place);

    // See CompositeNodeMessageHandlerAsync for the functions that it takes.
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
