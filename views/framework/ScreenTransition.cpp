#include "views/framework/ScreenTransition.h"

#include "platform/tween/Tween.h"

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

namespace
{

constexpr float k_seconds = 0.3F;
constexpr float k_popSeconds = 0.2F;
constexpr float k_smallScale = 0.75F; // initial scale of a screen that pops up

bool Pops(ViewTransition transition)
{
    return transition == ViewTransition::Overlay || transition == ViewTransition::Cover;
}

// Where a screen enters from, in units of the screen's size. The replaced screen leaves to the opposite side.
Vector2 Origin(ViewTransition transition)
{
    switch (transition)
    {
    case ViewTransition::None:
    case ViewTransition::Overlay:
    case ViewTransition::Cover:
        break;
    case ViewTransition::Right:
    case ViewTransition::Horizontal:
        return {1, 0};
    case ViewTransition::Left:
        return {-1, 0};
    case ViewTransition::Up:
        return {0, 1};
    case ViewTransition::Down:
        return {0, -1};
    }
    return {};
}

class ScreenMotion
{
public:
    explicit ScreenMotion(const ScreenParts& parts) : _parts(parts), _usualScale(parts.screen->LocalScale()) {}

    void Place(ViewTransition transition)
    {
        SetPlace(Origin(transition));
        if (_parts.group)
            _parts.group->SetAlpha(Pops(transition) ? 0 : 1);
        if (_parts.content)
            _parts.content->SetLocalScale(_usualScale * (Pops(transition) ? k_smallScale : 1));
    }

    void Enter(ViewTransition transition)
    {
        if (transition == ViewTransition::None)
        {
            StopAll();
            return Place(ViewTransition::None);
        }
        Tween(_parts.group, k_alpha, 1, k_seconds).Easing(Ease::OutExpo); // almost opaque from the start
        MoveTo({});
        Tween(_parts.content, k_scale, _usualScale, k_popSeconds).Easing(Ease::OutBack);
    }

    void Leave(ViewTransition transition, std::function<void()> ended)
    {
        if (transition == ViewTransition::None)
        {
            StopAll();
            return SetPlace({});
        }
        MoveTo(Vector2() - Origin(transition)).Then(std::move(ended));
        if (Pops(transition))
        {
            Tween(_parts.group, k_alpha, 0, k_seconds).Easing(Ease::InQuad);
            Tween(_parts.content, k_scale, {}, k_popSeconds);
        }
    }

private:
    void SetPlace(Vector2 place)
    {
        if (_parts.screen)
            _parts.screen->SetAnchors(place, place + Vector2{1, 1});
    }
    TweenHandle MoveTo(Vector2 place)
    {
        Tween(_parts.screen, k_anchorMax, place + Vector2{1, 1}, k_seconds);
        return Tween(_parts.screen, k_anchorMin, place, k_seconds);
    }
    void StopAll()
    {
        StopTweens(_parts.screen);
        StopTweens(_parts.content);
        StopTweens(_parts.group);
    }

    ScreenParts _parts;
    Vector3 _usualScale;
};

} // namespace

ScreenExit PresentTransition(
    NodeGroupComposer& composer, const ScreenParts& parts, const std::shared_ptr<IValue<bool>>& shouldDispose,
    const std::shared_ptr<IValue<ViewTransition>>& transition)
{
    const auto ready = composer.ReactiveProperty(false);
    const auto fades = composer.ReactiveProperty(false);
    enum class Phase
    {
        New,
        Here,
        Leaving
    };
    composer.SmartFunctionNode([=, motion = ScreenMotion(parts), phase = Phase::New](auto& subscriptions) mutable {
        const ViewTransition current = GetValue(subscriptions, transition);
        const bool isLeaving = GetValue(subscriptions, shouldDispose);
        if (phase == Phase::New)
            motion.Place(current);
        // A leaving screen keeps its exit transition, even if later changes choose another one.
        if (isLeaving && phase == Phase::Leaving)
            return;
        phase = isLeaving ? Phase::Leaving : Phase::Here;

        ready->SetValue(isLeaving && current == ViewTransition::None);
        fades->SetValue(isLeaving && parts.group && current == ViewTransition::Cover);
        if (isLeaving)
            motion.Leave(current, [ready] { ready->SetValue(true); });
        else
            motion.Enter(current);
    });
    const auto readyValue = composer.Convert(ready);
    return {readyValue, composer.Parallel().Convert(fades)};
}

} // namespace ZUB
