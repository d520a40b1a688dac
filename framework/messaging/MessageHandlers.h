#pragma once

#include "framework/messaging/MessageBusUtils.h"

#include <functional>
#include <vector>

namespace ZUB
{

// One handler for each of several message types, for HandleFirstMessage.
template <typename T>
class MessageHandlers
{
public:
    // The handler takes (const TMessage&) and returns a T, or takes a cancellation token as well and returns a task.
    template <PlainMessage TMessage, typename Handler>
    MessageHandlers& Add(Handler handler)
    {
        const auto handle =
            [handler = std::move(handler)](const IMessage& message, const Platform::CancellationToken& cancellation) {
                const TMessage& content = *message.As<TMessage>();
                if constexpr (std::invocable<const Handler&, const TMessage&, Platform::CancellationToken>)
                    return handler(content, cancellation);
                else
                    return Platform::Task<T>::FromResult(handler(content));
            };
        _messageTypes.push_back(Platform::TypeId::Of<TMessage>());
        _handlers.push_back(handle);
        return *this;
    }

private:
    template <typename TResult>
    friend Platform::Task<TResult> HandleFirstMessage(
        IMessageBusSubscriber& bus, Platform::CancellationToken cancellation, MessageHandlers<TResult> handlers);

    std::vector<Platform::TypeId> _messageTypes;
    std::vector<std::function<Platform::Task<T>(const IMessage&, Platform::CancellationToken)>> _handlers;
};

// Waits for the next message that has a handler, and returns that handler's result. Messages that arrive while it runs
// are ignored.
template <typename T>
Platform::Task<T>
HandleFirstMessage(IMessageBusSubscriber& bus, Platform::CancellationToken cancellation, MessageHandlers<T> handlers)
{
    const auto message = co_await WaitForMessage(bus, handlers._messageTypes, cancellation);
    const auto type = std::ranges::find(handlers._messageTypes, message->Type());
    const auto& handle = handlers._handlers[type - handlers._messageTypes.begin()];
    co_return co_await handle(*message, cancellation);
}

} // namespace ZUB
