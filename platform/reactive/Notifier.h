#pragma once

#include "platform/reactive/DisposableHandle.h"

#include <functional>

namespace Platform
{

class Observation;

// Hears that something may have changed, and reads it again when it suits.
class IObserver
{
public:
    virtual void OnNext() = 0;

protected:
    ~IObserver() = default;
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

    void Notify();
    [[nodiscard]] DisposableHandle Subscribe(std::function<void()> observer);

    bool HasObservers() const { return _first != nullptr; }
    // Nobody is told anything.
    void DropObservers();

protected:
    // The last observer has left by itself.
    virtual void OnAbandoned() {}

private:
    friend class Observation;
    class Walk;

    Observation* _first = nullptr;
    Observation* _last = nullptr;
    Walk* _walk = nullptr;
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

    void Stop();

    // Null once either end has gone.
    Notifier* Source() const { return _notifier; }

private:
    friend class Notifier;

    void TakeOver(Observation& other) noexcept;

    Notifier* _notifier = nullptr;
    IObserver* _observer = nullptr;
    Observation* _previous = nullptr;
    Observation* _next = nullptr;
};

} // namespace Platform
