#pragma once

#include "framework/messaging/IMessage.h"

namespace ZUB
{

// The side of the message bus that views hold.
class IMessageBusPublisher
{
public:
    virtual ~IMessageBusPublisher() = default;

    // Synchronous: returns after the last handler, when coroutines that awaited the message have run on to their next
    // wait. An exception from a handler ends the delivery and reaches the caller. Without subscribers, a message is
    // lost.
    virtual void Publish(const IMessage& message) = 0;

    template <PlainMessage T>
    void Publish(T message)
    {
        Publish(Message<T>(std::move(message)));
    }
};

} // namespace ZUB
