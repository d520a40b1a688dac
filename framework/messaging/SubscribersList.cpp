#include "framework/messaging/SubscribersList.h"

namespace ZUB
{

void Subscriber::Dispose()
{
    if (auto* list = std::exchange(_list, nullptr))
        list->Remove(*this);
}

SubscribersList::~SubscribersList()
{
    if (!_items)
        return;
    for (const auto& subscriber : _items->subscribers)
        subscriber->_list = nullptr;
    for (const auto& subscriber : _items->subscribers)
        subscriber->Abandon();
}

void SubscribersList::Add(std::shared_ptr<Subscriber> subscriber, std::uint64_t since)
{
    subscriber->_since = since;
    subscriber->_list = this;
    Change().push_back(std::move(subscriber));
}

void SubscribersList::Remove(const Subscriber& subscriber)
{
    auto& subscribers = Change();
    const auto found = std::ranges::find(subscribers, &subscriber, [](const auto& item) { return item.get(); });
    // What the handler holds may unsubscribe others when it ends, so it ends last.
    const auto removed = std::move(*found);
    subscribers.erase(found);
}

std::vector<std::shared_ptr<Subscriber>>& SubscribersList::Change()
{
    if (!_items)
        _items = Platform::Detail::Shared(new Items);
    else if (!_items->HasOneHolder())
    {
        auto copy = Platform::Detail::Shared(new Items);
        copy->subscribers = _items->subscribers;
        _items = std::move(copy);
    }
    return _items->subscribers;
}

} // namespace ZUB
