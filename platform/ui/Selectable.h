#pragma once

#include "platform/scene/Component.h"
#include "platform/scene/Event.h"
#include "platform/ui/PointerEvent.h"

#include <cstdint>
#include <vector>

namespace Platform
{

enum class ControlState : std::uint8_t
{
    Normal,
    Pressed,
    Disabled
};

// A control that can be pressed and disabled. Listeners of onStateChanged decide how it looks.
class Selectable : public Component, public IPointerDownHandler, public IPointerUpHandler
{
public:
    // False if the control or a CanvasGroup above is disabled.
    bool IsInteractive() const;
    void SetInteractive(bool isInteractive);

    ControlState State() const { return _state; }
    // Also raised whenever the control appears, but without animation.
    Event<ControlState, bool /*isAnimated*/> onStateChanged;

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnLateUpdate() override;

private:
    void RefreshState();

    std::vector<int> _pointers;  // pointers that press the control
    std::uint64_t _revision = 0; // the scene's revision when the groups above were last checked
    ControlState _state = ControlState::Normal;
    bool _isInteractive = true;
    bool _isShown = false;
};

} // namespace Platform
