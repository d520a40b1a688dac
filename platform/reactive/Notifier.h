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

    // Null once either end is destroyed.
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
    Observation* _next = nullptr;     // null for the last observation
    Observation* _previous = nullptr; // the first observation points to the last
};

// Notifies its observers, in the order of subscribing, that something may have changed. Re-entrant: observers that
// unsubscribe meanwhile aren't called any more, and new ones are first called at the next notification.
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
    // Called when the last observer has unsubscribed.
    virtual void OnAbandoned() {}

private:
    friend class Observation;

    void NotifyAll();

    Observation* _first = nullptr;
};

} // namespace Platform
