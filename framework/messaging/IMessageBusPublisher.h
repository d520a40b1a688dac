#pragma once

#include "framework/messaging/IMessage.h"

namespace ZUB
{

// The side of the message bus that views hold.
class IMessageBusPublisher
{
public:
    virtual ~IMessageBusPublisher() = default;

    // Returns after the last handler; whoever waited for the message has gone on by then, up to its next wait. What a
    // handler throws ends the delivery and arrives here. A message that nobody listens for is lost.
    virtual void Publish(const IMessage& message) = 0;

    template <PlainMessage T>
    void Publish(T message)
    {
        Publish(Message<T>(std::move(message)));
    }
};

} // namespace ZUB
