#pragma once

#include "platform/reactive/Notifier.h"
#include "platform/reactive/Stream.h"

#include <memory>
#include <utility>

namespace Platform
{

// The read-only side of an observable value, which notifies its observers synchronously.
template <typename T>
class ReadOnlyReactiveProperty : public IStream<T>, public IDisposable
{
public:
    const T& Value() const { return _value; }
    Notifier& Changes() { return _changes; }

    // Calls the observer with the current value at once. The observer gets a copy, so that it may set the property.
    [[nodiscard]] DisposableHandle Subscribe(std::function<void(const T&)> observer) override
    {
        if (_hasValue)
            observer(T(_value));
        return _changes.Subscribe([this, observer = std::move(observer)] { observer(T(_value)); });
    }

    // The value can still be read and written, but observers are no longer notified.
    void Dispose() override { _changes.DropObservers(); }

protected:
    ReadOnlyReactiveProperty() : _value(), _hasValue(false) {}
    explicit ReadOnlyReactiveProperty(T value) : _value(std::move(value)), _hasValue(true) {}

    void Store(T value)
    {
        if (_hasValue && _value == value)
            return;
        Publish(std::move(value));
    }
    void Publish(T value)
    {
        _value = std::move(value);
        _hasValue = true;
        _changes.Notify();
    }

private:
    T _value;
    bool _hasValue;
    Notifier _changes;
};

// A value that can be written. Observers are notified if the new value differs: numbers and texts are compared by
// content, lists and objects by identity.
template <typename T>
class ReactiveProperty final : public ReadOnlyReactiveProperty<T>
{
public:
    explicit ReactiveProperty(T value = T()) : ReadOnlyReactiveProperty<T>(std::move(value)) {}

    void SetValue(T value) { this->Store(std::move(value)); }
    void SetValueAndForceNotify(T value) { this->Publish(std::move(value)); }
};

// Holds the latest value of a stream, or T() before the first one. Observers aren't notified if a value is repeated.
template <typename T>
class StreamProperty final : public ReadOnlyReactiveProperty<T>
{
public:
    explicit StreamProperty(std::shared_ptr<IStream<T>> source) : _source(std::move(source))
    {
        _subscription = _source->Subscribe([this](const T& value) { this->Store(value); });
    }

    void Dispose() override
    {
        _subscription.Dispose();
        ReadOnlyReactiveProperty<T>::Dispose();
    }

private:
    std::shared_ptr<IStream<T>> _source;
    DisposableHandle _subscription;
};

} // namespace Platform
