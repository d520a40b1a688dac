#pragma once

#include "platform/scene/Ref.h"

#include <functional>
#include <memory>
#include <string_view>
#include <tuple>
#include <type_traits>
#include <utility>
#include <vector>

namespace Platform
{

// An event of a control, such as a button's click. It is re-entrant: listeners may add and remove listeners and
// raise the event again. Each Raise calls the listeners that were registered when it began.
template <typename... Arguments>
class Event
{
public:
    using Listener = std::function<void(Arguments...)>;

    Event() = default;
    Event(const Event&) = delete;
    Event& operator=(const Event&) = delete;

    // Returns a number, which can be passed to Remove.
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

// Makes a call depend on template arguments, so that the compiler only checks it once these are known.
template <typename..., typename T>
T& Dependent(T& object)
{
    return object;
}

} // namespace Detail

template <auto Method, typename T, typename... Bound>
struct MethodCall
{
    Ref<T> target;
    std::tuple<Bound...> bound;

    // The name of the method, such as "AcceptClicked".
    static std::string_view Name()
    {
        std::string_view name = __PRETTY_FUNCTION__; // "… [Method = &ZUB::InviteView::AcceptClicked, T = …]"
        name.remove_prefix(name.find("Method = &"));
        name = name.substr(0, name.find_first_of(",]"));
        return name.substr(name.rfind(':') + 1);
    }

    template <typename... Arguments>
    void operator()(const Arguments&... arguments) const
    {
        T* alive = target.Get();
        if (!alive)
            return;
        std::apply(
            [&](const Bound&... first) {
                if constexpr (std::is_invocable_v<decltype(Method), T&, const Bound&..., const Arguments&...>)
                    (alive->*Method)(first..., arguments...);
                else
                    (Detail::Dependent<Arguments...>(*alive).*Method)(first...);
            },
            bound);
    }
};

// A listener that calls a component's method as long as the component lives: Call<&InviteView::AcceptClicked>(view).
// Extra arguments come first; arguments of the event that the method doesn't take are dropped.
template <auto Method, typename T, typename... Bound>
MethodCall<Method, T, Bound...> Call(T& target, Bound... bound)
{
    return {Ref<T>(target), {std::move(bound)...}};
}

} // namespace Platform
