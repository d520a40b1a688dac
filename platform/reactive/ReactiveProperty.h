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

    // The observer hears the current value at once. It is handed a copy, so that it may write another one meanwhile.
    [[nodiscard]] DisposableHandle Subscribe(std::function<void(const T&)> observer) override
    {
        if (_hasValue)
            observer(T(_value));
        return _changes.Subscribe([this, observer = std::move(observer)] { observer(T(_value)); });
    }

    // Values can still be read and written, but nobody hears of it.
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

// A value that can be written. Observers hear of it when the new value differs: numbers and texts by content, lists and
// objects by identity.
template <typename T>
class ReactiveProperty final : public ReadOnlyReactiveProperty<T>
{
public:
    explicit ReactiveProperty(T value = T()) : ReadOnlyReactiveProperty<T>(std::move(value)) {}

    void SetValue(T value) { this->Store(std::move(value)); }
    void SetValueAndForceNotify(T value) { this->Publish(std::move(value)); }
};

// Holds the latest value of a stream, T() before the first. Hearing the same value again changes nothing.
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
