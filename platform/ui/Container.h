#pragma once

#include "platform/scene/Component.h"

#include <optional>

namespace Platform
{

// Shows and hides its object, which fades and moves meanwhile. Hidden, it lets touches through. Its place is the one
// that it has when it is first hidden or shown.
class Container : public Component
{
public:
    Vector2 hiddenOffset; // from where it is shown to where it goes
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
