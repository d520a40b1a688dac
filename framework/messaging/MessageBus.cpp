#include "framework/messaging/MessageBus.h"

namespace ZUB
{

void MessageBus::Publish(const IMessage& message)
{
    const auto number = ++_lastMessage;
    _genericHandlers.Deliver(message, number);

    const auto found = _routes.find(message.Type());
    if (found == _routes.end())
        return;
    const Routes& routes = found->second;
    routes.typed.Deliver(message, number);
    routes.untyped.Deliver(message, number);
}

Platform::DisposableHandle
MessageBus::Add(Route route, Platform::TypeId messageType, std::shared_ptr<Subscriber> subscriber)
{
    auto& list = route == Route::Generic ? _genericHandlers
                 : route == Route::Typed ? _routes[messageType].typed
                                         : _routes[messageType].untyped;
    list.Add(subscriber, _lastMessage);
    return Platform::DisposableHandle(std::move(subscriber));
}

std::size_t MessageBus::SubscriberCount() const
{
    auto count = _genericHandlers.Count();
    for (const auto& [type, routes] : _routes)
        count += routes.typed.Count() + routes.untyped.Count();
    return count;
}

} // namespace ZUB
