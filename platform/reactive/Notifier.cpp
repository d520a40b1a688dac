#include "platform/reactive/Notifier.h"

namespace Platform
{

namespace
{

// A running iteration over a notifier's observers. Lives on the stack, and is updated when an observation moves or ends
// meanwhile.
class Walk
{
public:
    Walk(Observation* first, Observation* last) : next(first), last(last), outer(std::exchange(s_innermost, this)) {}
    ~Walk() { s_innermost = outer; }
    Walk(const Walk&) = delete;
    Walk& operator=(const Walk&) = delete;

    static inline Walk* s_innermost = nullptr;

    Observation* next;
    Observation* last; // the last one to notify: observers that subscribe meanwhile have to wait
    Walk* outer;
};

} // namespace

void Notifier::NotifyAll()
{
    Walk walk(_first, _first->_previous);
    while (Observation* observation = walk.next)
    {
        walk.next = observation == walk.last ? nullptr : observation->_next;
        observation->_observer->OnNext();
    }
}

void Notifier::DropObservers()
{
    while (_first)
        _first->Stop();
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

Observation::Observation(Notifier& notifier, IObserver& observer) : _notifier(&notifier), _observer(&observer)
{
    Observation*& first = notifier._first;
    _previous = first ? first->_previous : this;
    (first ? _previous->_next : first) = this;
    first->_previous = this;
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
    _next = other._next;
    _previous = other._previous;
    Observation*& first = _notifier->_first;
    (first == &other ? first : _previous->_next) = this;
    (_next ? _next : first)->_previous = this;
    for (Walk* walk = Walk::s_innermost; walk; walk = walk->outer)
    {
        if (walk->next == &other)
            walk->next = this;
        if (walk->last == &other)
            walk->last = this;
    }
}

void Observation::Leave()
{
    for (Walk* walk = Walk::s_innermost; walk; walk = walk->outer)
    {
        if (walk->next == this)
            walk->next = walk->last == this ? nullptr : _next;
        if (walk->last == this)
            walk->last = _previous;
    }
    Notifier* notifier = std::exchange(_notifier, nullptr);
    Observation*& first = notifier->_first;
    (_next ? _next : first)->_previous = _previous;
    (first == this ? first : _previous->_next) = _next;
    if (!first)
        notifier->OnAbandoned();
}

} // namespace Platform
