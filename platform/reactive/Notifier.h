#pragma once

#include "platform/reactive/DisposableHandle.h"

#include <functional>

namespace Platform
{

class Notifier;

// Hears that something may have changed, and reads it again when it suits.
class IObserver
{
public:
    virtual void OnNext() = 0;

protected:
    ~IObserver() = default;
};

// An observer's end of a subscription. It lies inside the observer, and either end may go first.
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
    // Another observer of the same notifier, the one that came next. Null behind the last one.
    const Observation* Next() const { return _next; }

private:
    friend class Notifier;

    void Leave();
    void TakeOver(Observation& other) noexcept;

    Notifier* _notifier = nullptr;
    IObserver* _observer = nullptr;
    Observation* _next = nullptr;     // null behind the last one
    Observation* _previous = nullptr; // before the first one stands the last
};

// Tells its observers, in the order in which they came, that something may have changed. They may come and go while it
// does: those who leave hear nothing more, those who come hear the next call.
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
    // Nobody is told anything.
    void DropObservers();

protected:
    // The last observer has left by itself.
    virtual void OnAbandoned() {}

private:
    friend class Observation;

    void NotifyAll();

    Observation* _first = nullptr;
};

} // namespace Platform
