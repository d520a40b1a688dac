#pragma once

#include "platform/scene/Component.h"

namespace Platform
{

// Shows and hides its object, which fades and moves meanwhile. Hidden, it lets touches through.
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

protected:
    void OnCreate() override { _shownPosition = Object().AnchoredPosition(); }

private:
    void Change(bool isShown, float duration);

    Vector2 _shownPosition;
    bool _isShown = true;
};

} // namespace Platform
