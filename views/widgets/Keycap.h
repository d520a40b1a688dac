#pragma once

#include "platform/ui/Selectable.h"
#include "views/widgets/Style.h"

namespace ZUB
{

// Animates a button like a heavy key: its face goes down at once and springs back.
class Keycap : public Platform::Component
{
public:
    static constexpr float k_travel = 24;

    Platform::Ref<Plate> face; // in front of the key's side, which is the button's own graphic
    Platform::Ref<Platform::Text> label;

    void SetLook(const Look& look);

    void Show(Platform::ControlState state, bool isAnimated);

private:
    void Paint();

    Look _look = Look::quiet;
    Platform::ControlState _state = Platform::ControlState::Normal;
};

} // namespace ZUB
