#include "platform/reactive/Notifier.h"

namespace Platform
{

// Stands on the stack while a notifier tells its observers, and follows what happens to them meanwhile.
class Notifier::Walk
{
public:
    explicit Walk(Notifier& notifier)
        : next(notifier._first), last(notifier._last), outer(std::exchange(notifier._walk, this)), _notifier(notifier)
    {}
    ~Walk() { _notifier._walk = outer; }

    Observation* Step()
    {
        Observation* current = next;
        if (current)
            next = After(current);
        return current;
    }

    void Leaves(Observation* observation)
    {
        if (next == observation)
            next = After(observation);
        if (last == observation)
            last = observation->_previous;
    }

    void Moves(Observation* from, Observation* to)
    {
        if (next == from)
            next = to;
        if (last == from)
            last = to;
    }

    Observation* next;
    Observation* last; // whoever came later isn't told
    Walk* outer;

private:
    Observation* After(Observation* observation) const { return observation == last ? nullptr : observation->_next; }

    Notifier& _notifier;
};

void Notifier::Notify()
{
    if (_first == _last)
    {
        if (_first)
            _first->_observer->OnNext();
        return;
    }
    Walk walk(*this);
    while (Observation* observation = walk.Step())
        observation->_observer->OnNext();
}

void Notifier::DropObservers()
{
    for (Walk* walk = _walk; walk; walk = walk->outer)
        walk->next = nullptr;
    _last = nullptr;
    while (_first)
    {
        _first->_notifier = nullptr;
        _first = _first->_next;
    }
}

namespace
{

class Callback final : public IDisposable, IObserver
{
public:
    Callback(Notifier& notifier, std::function<void()> function)
        : _function(std::move(function)), _observation(notifier, *this)
    {}

    void OnNext() override { _function(); }
    void Dispose() override { _observation.Stop(); }

private:
    std::function<void()> _function;
    Observation _observation;
};

} // namespace

DisposableHandle Notifier::Subscribe(std::function<void()> observer)
{
    return DisposableHandle(std::make_shared<Callback>(*this, std::move(observer)));
}

Observation::Observation(Notifier& notifier, IObserver& observer)
    : _notifier(&notifier), _observer(&observer), _previous(notifier._last)
{
    (_previous ? _previous->_next : notifier._first) = this;
    notifier._last = this;
}

Observation& Observation::operator=(Observation&& other) noexcept
{
    if (this != &other)
    {
        Stop();
        TakeOver(other);
    }
    return *this;
}

void Observation::TakeOver(Observation& other) noexcept
{
    _observer = other._observer;
    _notifier = std::exchange(other._notifier, nullptr);
    if (!_notifier)
        return;
    _previous = other._previous;
    _next = other._next;
    (_previous ? _previous->_next : _notifier->_first) = this;
    (_next ? _next->_previous : _notifier->_last) = this;
    for (auto* walk = _notifier->_walk; walk; walk = walk->outer)
        walk->Moves(&other, this);
}

void Observation::Stop()
{
    if (!_notifier)
        return;
    for (auto* walk = _notifier->_walk; walk; walk = walk->outer)
        walk->Leaves(this);
    (_previous ? _previous->_next : _notifier->_first) = _next;
    (_next ? _next->_previous : _notifier->_last) = _previous;
    Notifier* notifier = std::exchange(_notifier, nullptr);
    if (!notifier->_first)
        notifier->OnAbandoned();
}

} // namespace Platform
