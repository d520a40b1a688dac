#include "framework/messaging/MessageBus.h"

#include "platform/base/Log.h"

namespace ZUB
{

void MessageBus::Publish(const IMessage& message)
{
    const auto number = ++_lastMessage;
    _genericHandlers.Deliver(message, number);

    const Routes* routes = Find(message.Type()).get();
    if (!routes)
    {
        if (_genericHandlers.Count() == 0)
            Platform::Log::Warning("Nobody has ever subscribed to " + message.Type().Name());
        return;
    }
    routes->typed.Deliver(message, number);
    routes->untyped.Deliver(message, number);
}

Platform::DisposableHandle
MessageBus::Add(Route route, Platform::TypeId messageType, std::shared_ptr<Subscriber> subscriber)
{
    auto& list = route == Route::Generic ? _genericHandlers
                 : route == Route::Typed ? FindOrMake(messageType).typed
                                         : FindOrMake(messageType).untyped;
    list.Add(subscriber, _lastMessage);
    return Platform::DisposableHandle(std::move(subscriber));
}

std::unique_ptr<MessageBus::Routes>& MessageBus::Find(Platform::TypeId messageType)
{
    for (auto i = messageType.Hash() / sizeof(std::type_info);; ++i)
    {
        auto& routes = _routes[i & (_routes.size() - 1)];
        if (!routes || routes->messageType == messageType)
            return routes;
    }
}

MessageBus::Routes& MessageBus::FindOrMake(Platform::TypeId messageType)
{
    if (auto& routes = Find(messageType))
        return *routes;
    if (++_routeCount > _routes.size() / 2)
        for (auto& routes : std::exchange(_routes, std::vector<std::unique_ptr<Routes>>(2 * _routes.size())))
            if (routes)
                Find(routes->messageType) = std::move(routes);
    auto& routes = Find(messageType);
    routes = std::make_unique<Routes>();
    routes->messageType = messageType;
    return *routes;
}

bool MessageBus::HasSubscribers(Platform::TypeId messageType)
{
    const auto& routes = Find(messageType);
    return routes && routes->typed.Count() + routes->untyped.Count() > 0;
}

std::size_t MessageBus::SubscriberCount() const
{
    auto count = _genericHandlers.Count();
    for (const auto& routes : _routes)
        if (routes)
            count += routes->typed.Count() + routes->untyped.Count();
    return count;
}

} // namespace ZUB
