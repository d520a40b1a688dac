#pragma once

#include "framework/messaging/SubscribersList.h"
#include "platform/reactive/DisposableHandle.h"

#include <concepts>
#include <functional>

namespace ZUB
{

// The subscribing side of the message bus, for navigation nodes and models. Handlers are called in subscription order,
// only for the exact message type. They may subscribe, unsubscribe and publish. A handler that is unsubscribed during a
// delivery may still receive that message, so it must not capture anything that may be destroyed by then.
class IMessageBusSubscriber
{
public:
    virtual ~IMessageBusSubscriber() = default;

    template <PlainMessage T, std::invocable<const T&> Handler>
    Platform::DisposableHandle Subscribe(Handler handler)
    {
        return Add(
            Route::Typed, Platform::TypeId::Of<T>(),
            MakeSubscriber(
                [handler = std::move(handler)](const IMessage& message) mutable { handler(*message.As<T>()); }));
    }

    // For types that are known only at run time. These handlers run after the typed ones.
    Platform::DisposableHandle Subscribe(Platform::TypeId messageType, std::function<void(const IMessage&)> handler)
    {
        return Add(Route::Untyped, messageType, MakeSubscriber(std::move(handler)));
    }

    // Receives every message, before all other handlers.
    Platform::DisposableHandle SubscribeGeneric(std::function<void(const IMessage&)> handler)
    {
        return Add(Route::Generic, {}, MakeSubscriber(std::move(handler)));
    }

protected:
    enum class Route
    {
        Generic,
        Typed,
        Untyped,
    };
    virtual Platform::DisposableHandle
    Add(Route route, Platform::TypeId messageType, std::shared_ptr<Subscriber> subscriber) = 0;
};

} // namespace ZUB
