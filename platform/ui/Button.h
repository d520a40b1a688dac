#pragma once

#include "platform/ui/Selectable.h"

#include <concepts>
#include <functional>
#include <string>
#include <string_view>

namespace Platform
{

// What a button does. An action that has a name, such as Call<&InviteView::AcceptClicked>(view), also names the button:
// see ButtonName.
class Click
{
public:
    Click() = default;
    template <std::invocable Action>
        requires(!std::same_as<Action, Click>)
    Click(Action action) : _action(std::move(action))
    {
        if constexpr (requires { Action::Name(); })
            _name = Action::Name();
    }

    const std::function<void()>& Action() const { return _action; }
    std::string_view Name() const { return _name; }

private:
    std::function<void()> _action;
    std::string_view _name;
};

// The name by which testers find a button with this action: "Accept" for AcceptButtonClicked, AcceptClicked and
// AcceptMessage, "Store" for OpenStoreMessage.
std::string ButtonName(std::string_view action);

// A control that raises onClick when it is clicked, unless it is disabled.
class Button : public Selectable, public IPointerClickHandler
{
public:
    Event<> onClick;

    void OnPointerClick(const PointerEvent& /*event*/) override
    {
        if (IsInteractive())
            onClick.Raise();
    }
};

} // namespace Platform
