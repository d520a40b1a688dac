#pragma once

#include "platform/reactive/Notifier.h"
#include "platform/reactive/SharedList.h"
#include "platform/reactive/Stream.h"

#include <memory>

namespace Propagator
{

// Notifies its observers when it may have changed, so that they read it again. Subscribing itself never calls the
// observer.
class IObservable
{
public:
    virtual ~IObservable() = default;

    // The notifier that readers subscribe to. Null for constants.
    virtual Platform::Notifier* Changes() = 0;

    [[nodiscard]] Platform::DisposableHandle Subscribe(std::function<void()> observer);
};

// The read side of every shared value. An observer that takes the value is called at once and after each change, an
// observer without arguments only after changes. Graph nodes read with GetValue instead.
//
// Getters should return values as const std::shared_ptr<IValue<T>>&.
template <typename T>
class IValue : public IObservable, public Platform::IStream<T>
{
public:
    virtual T GetSilently() const = 0;

    using IObservable::Subscribe;
    [[nodiscard]] Platform::DisposableHandle Subscribe(std::function<void(const T&)> observer) override
    {
        observer(GetSilently());
        return IObservable::Subscribe([this, observer = std::move(observer)] { observer(GetSilently()); });
    }
};

// Change notifications for single keys of a collection.
template <typename TKey>
class IObservableMap
{
public:
    virtual ~IObservableMap() = default;

    // Notifies whenever the key's value may have changed; the key needn't exist yet. Returns the same notifier for as
    // long as it has observers.
    virtual Platform::Notifier& GetObservable(const TKey& key) = 0;

    [[nodiscard]] Platform::DisposableHandle Subscribe(const TKey& key, std::function<void()> observer)
    {
        return GetObservable(key).Subscribe(std::move(observer));
    }
};

// The read side of a keyed collection. Read as an IValue, it is the list of keys.
template <typename TKey, typename T>
class IValueMap : public IValue<Platform::SharedList<TKey>>, public IObservableMap<TKey>
{
public:
    using KeyType = TKey;
    using MappedType = T;

    using IValue<Platform::SharedList<TKey>>::GetSilently;
    // T() when the key is absent.
    virtual T GetSilently(const TKey& key) const = 0;

    using IValue<Platform::SharedList<TKey>>::Subscribe;
    using IObservableMap<TKey>::Subscribe;
};

} // namespace Propagator
