#include "framework/messaging/SubscribersList.h"

#include "platform/base/Bin.h"

namespace ZUB
{

void Subscriber::Dispose()
{
    if (auto* list = std::exchange(_list, nullptr))
        list->Remove(*this);
}

SubscribersList::~SubscribersList()
{
    if (!_subscribers)
        return;
    for (const auto& subscriber : *_subscribers)
        subscriber->_list = nullptr;
    for (const auto& subscriber : *_subscribers)
        subscriber->Abandon();
}

void SubscribersList::Add(std::shared_ptr<Subscriber> subscriber, std::uint64_t since)
{
    subscriber->_list = this;
    subscriber->_lastMessageBefore = since;
    auto subscribers = _subscribers ? *_subscribers : Subscribers();
    subscribers.push_back(std::move(subscriber));
    Replace(std::move(subscribers));
}

void SubscribersList::Remove(const Subscriber& subscriber)
{
    auto subscribers = *_subscribers;
    std::erase_if(subscribers, [&](const auto& item) { return item.get() == &subscriber; });
    Replace(std::move(subscribers));
}

void SubscribersList::Replace(Subscribers subscribers)
{
    Platform::Bin::Add(std::move(_subscribers));
    _subscribers = subscribers.empty() ? nullptr : std::make_shared<const Subscribers>(std::move(subscribers));
}

} // namespace ZUB
