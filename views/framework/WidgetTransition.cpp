#include "views/framework/WidgetTransition.h"

#include "platform/tween/Tween.h"
#include "platform/ui/LayoutPass.h"

#include <algorithm>

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

namespace
{

constexpr float k_seconds = 0.3F;
constexpr int k_movingOrder = 100;
constexpr int k_raisedOrder = 40;

void Rest(SceneObject& widget)
{
    StopTweens(widget);
    widget.SetAnchoredPosition({});
    widget.SetSizeDelta({});
    widget.SetLocalRotation({});
    widget.SetLocalScale(1);
}

void MoveToRest(SceneObject& widget, bool flies)
{
    std::function<void()> landed;
    if (flies && widget.Find<Canvas>())
    {
        auto& layer = widget.FindOrAdd<WidgetLayer>();
        layer.SetFlying(true);
        landed = [layer = Ref(layer)] { layer->SetFlying(false); };
    }
    Tween(widget, k_anchoredPosition, {}, k_seconds).Then(std::move(landed));
    Tween(widget, k_sizeDelta, {}, k_seconds);
    Tween(widget, k_rotation, {}, k_seconds);
    Tween(widget, k_scale, {1, 1, 1}, k_seconds);
}

} // namespace

void WidgetLayer::SetFlying(bool isFlying)
{
    _isFlying = isFlying;
    Refresh();
}

void WidgetLayer::SetRaised(bool isRaised)
{
    _isRaised = isRaised;
    Refresh();
}

void WidgetLayer::Refresh()
{
    auto* canvas = Object().Find<Canvas>();
    if (!canvas)
        return;
    // A raised widget, such as the selected card, flies above the widgets that make room for it.
    canvas->SetSortingOrder(_isFlying ? k_movingOrder + (_isRaised ? 1 : 0) : k_raisedOrder);
    canvas->SetOverridesSorting(_isFlying || _isRaised);
}

void PresentTransition(
    NodeGroupComposer& composer, const Ref<SceneObject>& widget, const Ref<CanvasGroup>& group,
    const std::shared_ptr<IValue<bool>>& shouldFadeOut, const std::shared_ptr<IValue<Slot>>& slot, float fadeSeconds)
{
    composer.SmartFunctionNode([=, isFirst = true](auto& subscriptions) mutable {
        const Slot place = GetValue(subscriptions, slot);
        if (!widget)
            return;
        const SceneObject* const former = widget->Parent();
        widget->SetParent(place.Get(), Keep::Place);
        if (!place)
            return;
        if (std::exchange(isFirst, false))
            return Rest(*widget);
        // Within one list, widgets don't fly: drawn above everything, they would show outside the list's mask.
        MoveToRest(*widget, !former || former->Parent() != place->Parent());
    });
    if (!group)
        return;
    composer.Parallel().SmartFunctionNode([=](auto& subscriptions) {
        const float alpha = GetValue(subscriptions, shouldFadeOut) ? 0 : 1;
        if (fadeSeconds > 0)
            Tween(group, k_alpha, alpha, fadeSeconds);
        else if (group)
            group->SetAlpha(alpha);
    });
}

void PresentWithoutTransition(
    NodeGroupComposer& composer, const Ref<SceneObject>& widget, const std::shared_ptr<IValue<Slot>>& slot)
{
    composer.SmartFunctionNode([=](auto& subscriptions) {
        const Slot place = GetValue(subscriptions, slot);
        if (!widget)
            return;
        widget->SetParent(place.Get(), Keep::Place);
        if (place)
            Rest(*widget);
    });
}

void PresentScaleTransitionConstrained(
    NodeGroupComposer& composer, const Ref<SceneObject>& menu, const Ref<SceneObject>& parent,
    const Ref<CanvasGroup>& group, const std::shared_ptr<IValue<bool>>& shouldFadeOut,
    const std::shared_ptr<IValue<Vector2>>& position)
{
    if (!menu || !parent)
        return;
    menu->SetLocalScale(0);
    composer.SmartFunctionNode([=](auto& subscriptions) {
        const Vector2 point = GetValue(subscriptions, position);
        if (!menu || !parent)
            return;
        const Vector3 wanted = parent->ToLocal({point.x, point.y, 0});
        RebuildLayout(*parent);
        const Rect area = parent->LocalRect();
        const Vector2 below = menu->Size() * menu->Pivot();
        const Vector2 least = area.min + below;
        const Vector2 most = area.max - (menu->Size() - below);
        menu->SetLocalPosition(
            {std::max(std::min(wanted.x, most.x), least.x), std::max(std::min(wanted.y, most.y), least.y), wanted.z});
    });
    composer.Parallel().SmartFunctionNode([=](auto& subscriptions) {
        const bool fadesOut = GetValue(subscriptions, shouldFadeOut);
        StopTweens(menu);
        Tween(menu, k_scale, fadesOut ? Vector3{} : Vector3{1, 1, 1}, k_seconds)
            .Easing(fadesOut ? Ease::OutQuad : Ease::OutBack);
        Tween(group, k_alpha, fadesOut ? 0 : 1, k_seconds);
    });
}

} // namespace ZUB
