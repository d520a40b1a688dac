#pragma once

#include "framework/messaging/IMessageBusPublisher.h"
#include "framework/messaging/IMessageBusSubscriber.h"
#include "framework/messaging/SubscribersList.h"

#include <memory>
#include <vector>

namespace ZUB
{

// Carries the player's actions from the views to the navigation nodes. The app has one bus, without a queue: a message
// is delivered inside Publish, on the main thread.
class MessageBus final : public IMessageBusPublisher, public IMessageBusSubscriber
{
public:
    using IMessageBusPublisher::Publish;
    void Publish(const IMessage& message) override;

    // Whether the type has subscribers, apart from those that receive every message.
    bool HasSubscribers(Platform::TypeId messageType);
    // For tests that look for leaks.
    std::size_t SubscriberCount() const;

private:
    struct Routes
    {
        Platform::TypeId messageType;
        SubscribersList typed;
        SubscribersList untyped;
    };

    Platform::DisposableHandle
    Add(Route route, Platform::TypeId messageType, std::shared_ptr<Subscriber> subscriber) override;

    // The type's slot in the hash table; null until the first subscription.
    std::unique_ptr<Routes>& Find(Platform::TypeId messageType);
    Routes& FindOrMake(Platform::TypeId messageType);

    std::uint64_t _lastMessage = 0;
    SubscribersList _genericHandlers;

    // A hash table with linear probing, at most half full, whose size is a power of two. With a
    // std::unordered_map, publishing to a single handler takes a quarter longer (./run bench messaging).
    std::vector<std::unique_ptr<Routes>> _routes{64};
    std::size_t _routeCount = 0;
};

} // namespace ZUB
