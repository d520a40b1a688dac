#include "views/main/common/Tooltip.h"

#include "platform/tween/Tween.h"

namespace ZUB
{

using namespace Platform;

void TooltipView::OnCreate()
{
    Object().SetLocalScale(0);
    _sequence = Sequence(Object());
    _sequence.Append(Tween(Object(), k_scale, {1, 1, 1}, 0.2F).Easing(Ease::OutBack))
        .Wait(2)
        .Append(Tween(Object(), k_scale, {}, 0.2F));
}

void TooltipView::ShowAutoHide()
{
    InstantHide();
    _sequence.Play();
}

void TooltipView::InstantHide()
{
    _sequence.Stop();
    Object().SetLocalScale(0);
}

} // namespace ZUB
