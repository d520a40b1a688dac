#include "framework/navigation/NavigationNode.h"

#include "framework/messaging/DialogMessages.h"
#include "framework/messaging/MessageBusUtils.h"

namespace ZUB
{

using Platform::TypeId;

NavigationNode::NavigationNode(const NodePlace& place)
    : NavigationNodeBase(place), _navigationTreeMessageHandlers(*place.treeMessageHandlers)
{}

Platform::Task<>
NavigationNode::HandleMessage(NodeExecutionEnvironment& environment, Platform::CancellationToken cancellation)
{
    const auto awaited = AwaitedMessages();
    const auto bus = environment.Resolve<IMessageBusSubscriber>();

    while (!environment.command || environment.command.Node() == this)
    {
        const auto message = co_await WaitForMessage(*bus, awaited, cancellation);
        if (message->As<BackMessage>())
            environment.command = NavigationCommand::Back();
        else if (!co_await _localMessageHandlers.TryHandleMessageAsync(message, environment, cancellation))
            co_await _navigationTreeMessageHandlers.TryHandleMessageAsync(message, environment, cancellation);
    }
}

// The message types, without duplicates. Collected for each wait, because handlers may have been added to the tree
// since the last wait.
std::vector<TypeId> NavigationNode::AwaitedMessages() const
{
    std::vector<TypeId> messages = _localMessageHandlers.SupportedMessages();
    const auto add = [&](TypeId message) {
        if (std::ranges::find(messages, message) == messages.end())
            messages.push_back(message);
    };
    std::ranges::for_each(_navigationTreeMessageHandlers.SupportedMessages(), add);
    add(TypeId::Of<BackMessage>());
    return messages;
}

} // namespace ZUB
