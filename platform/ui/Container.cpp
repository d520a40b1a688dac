#include "platform/ui/Container.h"

#include "platform/scene/Canvas.h"
#include "platform/tween/Tween.h"

namespace Platform
{

void Container::Change(bool isShown, float duration)
{
    if (_isShown == isShown && duration > 0)
        return;
    _isShown = isShown;
    SceneObject& object = Object();
    auto& group = object.FindOrAdd<CanvasGroup>();
    group.SetTakesTouches(isShown);
    if (!_shownPosition)
        _shownPosition = object.AnchoredPosition();
    const Vector2 position = isShown ? *_shownPosition : *_shownPosition + hiddenOffset;
    const float alpha = isShown ? 1 : 0;
    if (duration > 0)
    {
        Tween(object, k_anchoredPosition, position, duration).Easing(Ease::OutCubic);
        Tween(group, k_alpha, alpha, duration).Easing(Ease::OutCubic);
        return;
    }
    StopTweens(object);
    StopTweens(group);
    object.SetAnchoredPosition(position);
    group.SetAlpha(alpha);
}

} // namespace Platform
