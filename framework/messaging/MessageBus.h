#pragma once

#include "framework/messaging/IMessageBusPublisher.h"
#include "framework/messaging/IMessageBusSubscriber.h"
#include "framework/messaging/SubscribersList.h"

#include <memory>
#include <vector>

namespace ZUB
{

// Carries what the player wants from the views to the flow. There is one in the game, and no queue: a message is
// delivered inside Publish, on the main thread.
class MessageBus final : public IMessageBusPublisher, public IMessageBusSubscriber
{
public:
    using IMessageBusPublisher::Publish;
    void Publish(const IMessage& message) override;

    // Whether somebody listens for this very type.
    bool IsAwaited(Platform::TypeId messageType);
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

    // Where the type's routes are, or belong.
    std::unique_ptr<Routes>& Find(Platform::TypeId messageType);
    Routes& FindOrMake(Platform::TypeId messageType);

    std::uint64_t _lastMessage = 0;
    SubscribersList _genericHandlers;

    // A hash table, at most half full, whose size is a power of two: std::unordered_map takes as long to find the
    // routes as two handlers do to run.
    std::vector<std::unique_ptr<Routes>> _routes{64};
    std::size_t _routeCount = 0;
};

} // namespace ZUB
