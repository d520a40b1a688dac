#pragma once

#include "platform/ui/Button.h"

#include <optional>

namespace ZUB
{

// A button with auto-repeat: while held, it raises onHold after half a second, then ten times a second. Clicks work as
// usual.
class RepeatButton : public Platform::Button
{
public:
    Platform::Event<> onHold;

    void OnPointerDown(const Platform::PointerEvent& event) override;
    void OnPointerUp(const Platform::PointerEvent& event) override;

protected:
    void OnUpdate() override;
    void OnDisable() override;

private:
    std::optional<double> _next; // game time of the next onHold; none while not held
};

} // namespace ZUB
