#pragma once

#include "platform/scene/Component.h"

#include <optional>

namespace Platform
{

// Shows and hides its object with a fade and a movement. While hidden, it lets touches through. The object's position
// at the first call of a Show or Hide function becomes its shown position.
class Container : public Component
{
public:
    Vector2 hiddenOffset; // offset of the hidden position from the shown one
    float seconds = 0.3F;

    void Show() { Change(true, seconds); }
    void Hide() { Change(false, seconds); }
    void InstantShow() { Change(true, 0); }
    void InstantHide() { Change(false, 0); }
    bool IsShown() const { return _isShown; }

private:
    void Change(bool isShown, float duration);

    std::optional<Vector2> _shownPosition;
    bool _isShown = true;
};

} // namespace Platform
