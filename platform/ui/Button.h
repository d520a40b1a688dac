#pragma once

#include "platform/ui/Selectable.h"

namespace Platform
{

// Tells of clicks while it is interactive.
class Button : public Selectable, public IPointerClickHandler
{
public:
    Event<> onClick;

    void OnPointerClick(const PointerEvent& event) override
    {
        if (event.button == PointerButton::Primary && IsInteractive())
            onClick.Raise();
    }
};

} // namespace Platform
