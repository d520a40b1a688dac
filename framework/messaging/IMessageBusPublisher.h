#pragma once

#include "framework/messaging/IMessage.h"

namespace ZUB
{

// The publishing side of the message bus, for views.
class IMessageBusPublisher
{
public:
    virtual ~IMessageBusPublisher() = default;

    // Synchronous: returns after all handlers have run, and coroutines that awaited the message have reached their next
    // suspension point. If a handler throws, the remaining ones are skipped and the caller gets the exception. A
    // message without subscribers is lost.
    virtual void Publish(const IMessage& message) = 0;

    template <PlainMessage T>
    void Publish(T message)
    {
        Publish(Message<T>(std::move(message)));
    }
};

} // namespace ZUB
