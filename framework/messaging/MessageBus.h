#pragma once

#include "framework/messaging/IMessageBusPublisher.h"
#include "framework/messaging/IMessageBusSubscriber.h"
#include "framework/messaging/SubscribersList.h"

#include <unordered_map>

namespace ZUB
{

// Carries what the player wants from the views to the flow. There is one in the game, and no queue: a message is
// delivered inside Publish, on the main thread.
class MessageBus final : public IMessageBusPublisher, public IMessageBusSubscriber
{
public:
    using IMessageBusPublisher::Publish;
    void Publish(const IMessage& message) override;

    // For tests that look for leaks.
    std::size_t SubscriberCount() const;

private:
    struct Routes
    {
        SubscribersList typed;
        SubscribersList untyped;
    };

    Platform::DisposableHandle
    Add(Route route, Platform::TypeId messageType, std::shared_ptr<Subscriber> subscriber) override;

    std::uint64_t _lastMessage = 0;
    SubscribersList _genericHandlers;
    std::unordered_map<Platform::TypeId, Routes> _routes;
};

} // namespace ZUB
