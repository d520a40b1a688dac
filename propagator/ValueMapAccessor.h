#pragma once

#include "propagator/IValue.h"

#include <memory>
#include <utility>

namespace Propagator
{

// One key of a value map as a value of its own. Reads as T() while the key is absent.
template <typename TKey, typename T>
class ValueMapAccessor final : public IValue<T>
{
public:
    ValueMapAccessor(std::shared_ptr<IValueMap<TKey, T>> valueMap, TKey key)
        : _valueMap(std::move(valueMap)), _key(std::move(key))
    {}

    T GetSilently() const override { return _valueMap->GetSilently(_key); }
    Platform::Notifier* Changes() override { return &_valueMap->GetObservable(_key); }

    using IValue<T>::Subscribe;
    // The subscription keeps working after this object is gone.
    Platform::DisposableHandle Subscribe(std::function<void(const T&)> observer) override
    {
        observer(GetSilently());
        return _valueMap->IObservableMap<TKey>::Subscribe(
            _key, [valueMap = _valueMap, key = _key, observer = std::move(observer)] {
                observer(valueMap->GetSilently(key));
            });
    }

private:
    std::shared_ptr<IValueMap<TKey, T>> _valueMap;
    TKey _key;
};

template <typename Map>
auto CreateAccessor(std::shared_ptr<Map> valueMap, typename Map::KeyType key)
{
    using Accessor = ValueMapAccessor<typename Map::KeyType, typename Map::MappedType>;
    return std::shared_ptr<IValue<typename Map::MappedType>>(
        std::make_shared<Accessor>(std::move(valueMap), std::move(key)));
}

} // namespace Propagator
