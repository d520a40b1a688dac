#include "framework/messaging/MessageBusUtils.h"

namespace ZUB
{

using MessagePointer = std::shared_ptr<const IMessage>;

Platform::Task<MessagePointer> WaitForMessage(
    IMessageBusSubscriber& bus, std::vector<Platform::TypeId> messageTypes, Platform::CancellationToken cancellation)
{
    return WaitForFirst<MessagePointer>(
        [&bus, messageTypes = std::move(messageTypes)](const auto& first, auto& subscriptions) {
            for (const auto type : messageTypes)
                subscriptions.Add(bus.Subscribe(type, [first](const IMessage& message) {
                    if (!first.HasEnded())
                        first.TrySetResult(message.Copy());
                }));
        },
        std::move(cancellation));
}

} // namespace ZUB
