#pragma once

#include "framework/messaging/IMessage.h"
#include "platform/base/Disposable.h"

#include <cstdint>
#include <memory>
#include <optional>
#include <utility>
#include <vector>

namespace ZUB
{

class SubscribersList;

// A handler on the message bus. Disposing it unsubscribes.
class Subscriber : public Platform::IDisposable
{
public:
    virtual void Receive(const IMessage& message) = 0;
    void Dispose() final;

private:
    friend class SubscribersList;
    // Called when the bus is destroyed: releases the handler.
    virtual void Abandon() = 0;

    SubscribersList* _list = nullptr;
    std::uint64_t _lastMessageBefore = 0; // number of the last message published before the subscription
};

template <typename Handler>
std::shared_ptr<Subscriber> MakeSubscriber(Handler handler)
{
    class HandlerSubscriber final : public Subscriber
    {
    public:
        explicit HandlerSubscriber(Handler handler) : _handler(std::move(handler)) {}
        void Receive(const IMessage& message) override { (*_handler)(message); }

    private:
        void Abandon() override { _handler.reset(); }

        std::optional<Handler> _handler;
    };
    return std::make_shared<HandlerSubscriber>(std::move(handler));
}

// Subscribers in the order of subscription. Copy-on-write, so that a delivery reaches the handlers that were subscribed
// when it began. Platform::Bin keeps the old list until the end of the frame. Messages are numbered so that a handler
// that subscribes during a delivery doesn't receive the same message through another list.
class SubscribersList
{
public:
    SubscribersList() = default;
    ~SubscribersList();
    SubscribersList(const SubscribersList&) = delete;
    SubscribersList& operator=(const SubscribersList&) = delete;

    void Add(std::shared_ptr<Subscriber> subscriber, std::uint64_t since);
    void Remove(const Subscriber& subscriber);
    std::size_t Count() const { return _subscribers ? _subscribers->size() : 0; }

    void Deliver(const IMessage& message, std::uint64_t number) const
    {
        if (!_subscribers)
            return;
        for (const auto& subscriber : *_subscribers)
            if (subscriber->_lastMessageBefore < number)
                subscriber->Receive(message);
    }

private:
    using Subscribers = std::vector<std::shared_ptr<Subscriber>>;
    void Replace(Subscribers subscribers);

    std::shared_ptr<const Subscribers> _subscribers; // null if there are none
};

} // namespace ZUB
