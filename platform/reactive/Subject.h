#pragma once

#include "platform/reactive/Notifier.h"
#include "platform/reactive/Stream.h"

#include <utility>

namespace Platform
{

// A stream whose values are passed to OnNext. For events without a value, use Notifier.
template <typename T>
class Subject final : public IStream<T>, public IDisposable
{
public:
    void OnNext(const T& value)
    {
        // Re-entrant: an observer may call OnNext again, after which the outer value is restored.
        struct Current
        {
            const T*& value;
            const T* outer;
            ~Current() { value = outer; }
        } current{_value, std::exchange(_value, &value)};
        _notifier.Notify();
    }

    [[nodiscard]] DisposableHandle Subscribe(std::function<void(const T&)> observer) override
    {
        return _notifier.Subscribe([this, observer = std::move(observer)] { observer(*_value); });
    }

    bool HasObservers() const { return _notifier.HasObservers(); }
    void Dispose() override { _notifier.DropObservers(); }

private:
    Notifier _notifier;
    const T* _value = nullptr;
};

} // namespace Platform
