#pragma once

#include "platform/reactive/DisposableHandle.h"

#include <functional>

namespace Platform
{

class Notifier;

// Is notified that something may have changed, and reads the new value when it needs it.
class IObserver
{
public:
    virtual void OnNext() = 0;

protected:
    ~IObserver() = default;
};

// An observer's end of a subscription: a list node inside the observer. Either end may be destroyed first.
class Observation
{
public:
    Observation() = default;
    Observation(Notifier& notifier, IObserver& observer);
    ~Observation() { Stop(); }
    Observation(Observation&& other) noexcept { TakeOver(other); }
    Observation& operator=(Observation&& other) noexcept;

    void Stop()
    {
        if (_notifier)
            Leave();
    }

    // Null once either end has gone.
    Notifier* Source() const { return _notifier; }
    const IObserver* Observer() const { return _observer; }
    // The notifier's next observation, in the order of subscribing. Null for the last one.
    const Observation* Next() const { return _next; }

private:
    friend class Notifier;

    void Leave();
    void TakeOver(Observation& other) noexcept;

    Notifier* _notifier = nullptr;
    IObserver* _observer = nullptr;
    Observation* _next = nullptr;     // null behind the last one
    Observation* _previous = nullptr; // for the first one, the last
};

// Notifies its observers, in the order of subscribing, that something may have changed. Re-entrant: observers that
// leave meanwhile aren't called any more, new ones only from the next notification on.
class Notifier
{
public:
    Notifier() = default;
    virtual ~Notifier() { DropObservers(); }
    Notifier(const Notifier&) = delete;
    Notifier& operator=(const Notifier&) = delete;

    void Notify()
    {
        if (_first && !_first->_next)
            _first->_observer->OnNext();
        else if (_first)
            NotifyAll();
    }
    [[nodiscard]] DisposableHandle Subscribe(std::function<void()> observer);

    bool HasObservers() const { return _first != nullptr; }
    const Observation* First() const { return _first; }
    // Unsubscribes all observers without notifying them.
    void DropObservers();

protected:
    // Called when the last observer has gone.
    virtual void OnAbandoned() {}

private:
    friend class Observation;

    void NotifyAll();

    Observation* _first = nullptr;
};

} // namespace Platform
