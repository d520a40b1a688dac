#include "views/widgets/Keycap.h"

#include "platform/text/Text.h"
#include "platform/tween/Tween.h"

namespace ZUB
{

using namespace Platform;

void Keycap::SetLook(const Look& look)
{
    _look = look;
    Paint();
}

void Keycap::Show(ControlState state, bool isAnimated)
{
    _state = state;
    Paint();
    if (!face)
        return;
    const float height = state == ControlState::Normal ? 0 : -k_travel;
    if (!isAnimated)
    {
        StopTweens(face->Object());
        face->Object().SetAnchoredPosition({0, height});
    }
    else if (state == ControlState::Pressed)
        Tween(face->Object(), k_anchoredY, height, 0.05F);
    else
        Tween(face->Object(), k_anchoredY, height, 0.25F).Easing(Ease::OutBack, 4);
}

void Keycap::Paint()
{
    const bool isDisabled = _state == ControlState::Disabled;
    constexpr Color k_asleep = Palette::Hex(0xBBADCD);
    constexpr Look asleep{k_asleep, k_asleep, Palette::dusk, Palette::Hex(0x3A2856)};
    const Look& look = isDisabled ? asleep : _look;
    const bool isPressed = _state == ControlState::Pressed;

    Plate::Style style{
        .fill = look.fill,
        .gleam = isPressed ? look.fill : look.gleam,
        .line = Palette::ink,
        .ink = look.ink,
        .lineWidth = Line::touch,
        .lean = k_lean,
    };
    if (face)
        face->SetStyle(style);
    style.fill = look.lip;
    style.gleam = {0, 0, 0, 0};
    if (auto* lip = Object().Find<Plate>())
        lip->SetStyle(style);
    if (label)
        label->SetColor(look.ink);
}

} // namespace ZUB
