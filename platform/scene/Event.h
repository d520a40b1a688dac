#pragma once

#include "platform/scene/Ref.h"

#include <functional>
#include <memory>
#include <type_traits>
#include <utility>
#include <vector>

namespace Platform
{

// What a control tells those whom a template wires to it. Listeners may add, remove and raise while it is raised: a
// round calls the listeners that there were at its start.
template <typename... Arguments>
class Event
{
public:
    using Listener = std::function<void(Arguments...)>;

    Event() = default;
    Event(const Event&) = delete;
    Event& operator=(const Event&) = delete;

    // The number is for Remove.
    int Add(Listener listener)
    {
        auto listeners = std::make_shared<List>(_listeners ? *_listeners : List());
        listeners->emplace_back(++_lastNumber, std::move(listener));
        _listeners = std::move(listeners);
        return _lastNumber;
    }

    void Remove(int number)
    {
        if (!_listeners)
            return;
        auto listeners = std::make_shared<List>(*_listeners);
        std::erase_if(*listeners, [number](const auto& entry) { return entry.first == number; });
        _listeners = std::move(listeners);
    }

    void Raise(Arguments... arguments) const
    {
        const std::shared_ptr<const List> listeners = _listeners;
        if (listeners)
            for (const auto& [number, listener] : *listeners)
                listener(arguments...);
    }

private:
    using List = std::vector<std::pair<int, Listener>>;

    std::shared_ptr<const List> _listeners;
    int _lastNumber = 0;
};

namespace Detail
{

// Keeps the compiler from judging a call before it knows the arguments around it.
template <typename..., typename T>
T& Dependent(T& object)
{
    return object;
}

} // namespace Detail

// A listener that calls a component's method as long as the component lives: Call<&InviteView::AcceptClicked>(view).
// Extra arguments come first; arguments of the event that the method doesn't take are dropped.
template <auto Method, typename T, typename... Bound>
auto Call(T& target, Bound... bound)
{
    return [target = Ref<T>(target), bound...](const auto&... arguments) {
        T* alive = target.Get();
        if (!alive)
            return;
        if constexpr (std::is_invocable_v<decltype(Method), T&, const Bound&..., decltype(arguments)...>)
            (alive->*Method)(bound..., arguments...);
        else
            (Detail::Dependent<decltype(arguments)...>(*alive).*Method)(bound...);
    };
}

} // namespace Platform
