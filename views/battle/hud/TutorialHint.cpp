#include "views/battle/hud/TutorialHint.h"

#include "battle/content/BattleTutorialData.h"
#include "platform/drawing/Image.h"
#include "platform/frame/FrameLoop.h"
#include "platform/localization/LocalizedText.h"
#include "platform/scene/Canvas.h"
#include "platform/scene/Template.h"
#include "platform/text/Text.h"
#include "platform/tween/Tween.h"
#include "views/battle/hud/ActionWheelControl.h"
#include "views/widgets/Disc.h"
#include "views/widgets/Style.h"

#include <algorithm>

namespace ZUB
{

using namespace Platform;

namespace
{

constexpr float k_textAbove = 170;
constexpr float k_besideFinger = 150;

}

void TutorialHint::SetPendingBattleTutorialTask(const BattleTutorialTask* task, GameInputActions fittingSuper)
{
    _animation = {};
    _isWaiting = false;
    HideAll();
    swipeRoot->SetActive(false);
    if (!task || task->expectedEvent == SimulationEventTypes::Invalid)
        return;
    Localized(*actionText).SetReference("Core", task->action);
    _animation = MakeHint(task->expectedEvent, fittingSuper);
    if (_animation.Duration() == 0)
        return;
    _animation.Repeat();
    _nextGuideTime = Frames().GameTime() + timeToShowGuide;
    _isWaiting = true;
}

void TutorialHint::OnUpdate()
{
    if (!_isWaiting || Frames().GameTime() < _nextGuideTime)
        return;
    _isWaiting = false;
    _animation.Play();
}

Sequence TutorialHint::MakeHint(SimulationEventTypes event, GameInputActions fittingSuper)
{
    const Vector2 start = PlaceOf(places.gestureRoot);
    Sequence hint(Object());
    const auto addSwipe = [&, distance = GetAdjustedSwipeDistance()](float degrees, Vector2 direction) {
        const float time = hint.Duration();
        hint.Insert(time, AnimateSwipe(degrees, distance))
            .Insert(time, AnimateFinger(start, start + direction * distance, {dragDuration}));
    };
    switch (event)
    {
    case SimulationEventTypes::DodgeExecuted:
        addSwipe(180, {-1, 0});
        addSwipe(0, {1, 0});
        break;
    case SimulationEventTypes::BackdashExecuted:
        addSwipe(270, {0, -1});
        break;
    case SimulationEventTypes::HomingDashExecuted:
    case SimulationEventTypes::MovementHit:
        addSwipe(90, {0, 1});
        break;
    case SimulationEventTypes::NormalExecuted:
    case SimulationEventTypes::MainNormalHit:
        hint.Append(AnimateFinger(start));
        break;
    case SimulationEventTypes::SuperExecuted:
    case SimulationEventTypes::SuperHit:
        if (IsSuper(fittingSuper))
        {
            const auto [first, second] = GetCardIndexesFromSuperInput(fittingSuper);
            hint.Append(AnimateFinger(
                PlaceOf(places.cards.at(static_cast<std::size_t>(first))),
                PlaceOf(places.cards.at(static_cast<std::size_t>(second))),
                {.duration = dragDuration, .isCard = true}));
            break;
        }
        [[fallthrough]]; // playing a card draws another one, which may fit
    case SimulationEventTypes::SpecialExecuted:
        for (const auto& card : places.cards)
            hint.Append(AnimateFinger(PlaceOf(card)));
        break;
    case SimulationEventTypes::BlockedHit: {
        const Vector2 button = PlaceOf(places.blockButton);
        hint.Append(
            AnimateFinger(button, button, {.duration = 4 * dragDuration, .isHold = true, .showsHoldImage = false}));
        hint.Append(AnimateFinger(start, start, {.duration = 4 * dragDuration, .isHold = true}));
        break;
    }
    case SimulationEventTypes::Invalid:
        break;
    }
    return hint;
}

// The wheel measures swipes in inches or pixels, so that they are longer in canvas units on a small screen.
float TutorialHint::GetAdjustedSwipeDistance() const
{
    constexpr float k_leeway = 1.25F;
    const auto* canvas = Object().FindAbove<Canvas>();
    if (!places.wheel || !canvas)
        return swipeDistance;
    return std::max(swipeDistance, k_leeway * places.wheel->GetAdjustedSwipeThreshold() / canvas->ScaleFactor());
}

Sequence TutorialHint::AnimateSwipe(float degrees, float distance)
{
    constexpr float k_alpha = 0.6F;
    constexpr float k_fade = 0.2F;
    const float time = tapDuration;
    Sequence swipe(Object());
    swipe.Insert(0, [this, degrees, distance] {
        swipeRoot->SetActive(true);
        swipeRoot->SetAnchoredPosition(PlaceOf(places.gestureRoot));
        swipeRoot->SetLocalRotation(Quaternion::FromDegrees({0, 0, degrees}));
        // Keeps the image above the finger, although a swipe to the left is drawn upside down.
        const float side = degrees == 180 ? -k_besideFinger : k_besideFinger;
        swipeImage->Object().SetAnchoredPosition({-distance, side});
        swipeImage->SetColor({1, 1, 1, 0});
    });
    swipe.Insert(time, Tween(swipeImage->Object(), k_anchoredX, distance, dragDuration))
        .Insert(time, Tween(swipeImage, k_colorAlpha, k_alpha, k_fade))
        .Insert(time + dragDuration - k_fade, Tween(swipeImage, k_colorAlpha, 0, k_fade))
        .Wait(tapDuration + 1);
    return swipe;
}

Sequence TutorialHint::AnimateFinger(Vector2 start, Vector2 end, const Drag& drag)
{
    const float time = tapDuration;
    Sequence finger(Object());
    finger.Insert(0, [this, start] { ShowFinger(start); });
    finger.Insert(0, Tween(fingerImage, k_scale, {0.875F, 0.875F, 1}, 0.1F)).Insert(time, [this, drag] {
        cardRoot->SetActive(drag.isCard);
        touchImage->Object().SetActive(true);
        holdImage->SetActive(drag.showsHoldImage);
        actionText->Object().SetActive(drag.isHold);
    });
    finger.Insert(time, Tween(fingerRoot, k_anchoredPosition, end, drag.duration))
        .Insert(time, Tween(touchImage->Object(), k_scale, {4, 4, 1}, touchDuration))
        .Insert(time, Tween(touchImage, k_colorAlpha, 0, touchDuration))
        .Insert(time + drag.duration, [this] {
            for (const auto& part : {cardRoot, holdImage, fingerRoot})
                part->SetActive(false);
            touchImage->Object().SetActive(false);
            actionText->Object().SetActive(false);
        });
    finger.Insert(time + drag.duration, Tween(fingerImage, k_scale, {1, 1, 1}, tapDuration)).Wait(drag.isCard ? 3 : 1);
    return finger;
}

Sequence TutorialHint::AnimateFinger(Vector2 position)
{
    const float time = tapDuration;
    Sequence tap(Object());
    tap.Insert(0, [this, position] { ShowFinger(position); });
    tap.Insert(0, Tween(fingerImage, k_scale, {0.875F, 0.875F, 1}, 0.1F))
        .Insert(time, [this] { holdImage->SetActive(true); })
        .Insert(2 * time, [this] { holdImage->SetActive(false); });
    tap.Insert(2 * time, Tween(fingerImage, k_scale, {1, 1, 1}, tapDuration))
        .Insert(time, [this] { touchImage->Object().SetActive(true); })
        .Insert(time, Tween(touchImage->Object(), k_scale, {4, 4, 1}, touchDuration))
        .Insert(time, Tween(touchImage, k_colorAlpha, 0, touchDuration))
        .Wait(1);
    return tap;
}

Vector2 TutorialHint::PlaceOf(const Ref<SceneObject>& target) const
{
    if (!target)
        return {};
    const Vector2 centre = target->LocalRect().Centre();
    return Object().ToLocal(target->ToWorld(Vector3{centre.x, centre.y, 0})).XY();
}

void TutorialHint::ShowFinger(Vector2 position)
{
    HideAll();
    fingerRoot->SetActive(true);
    fingerRoot->SetAnchoredPosition(position);
    fingerImage->SetLocalScale(1);
    touchImage->Object().SetAnchoredPosition(position);
    actionText->Object().SetAnchoredPosition({0, position.y + k_textAbove}); // centred, so that it fits the screen
    touchImage->Object().SetLocalScale(1);
    touchImage->SetColor({1, 1, 1, 1});
}

void TutorialHint::HideAll()
{
    for (const auto& part : {fingerRoot, cardRoot, holdImage})
        part->SetActive(false);
    touchImage->Object().SetActive(false);
    actionText->Object().SetActive(false);
}

TutorialHint& AddTutorialHint(SceneObject& parent, TutorialHint::Places places)
{
    const Building building;
    SceneObject& root = parent.AddChild("Hint", Fill());
    root.Add<CanvasGroup>().SetTakesTouches(false);
    auto& hint = root.Add<TutorialHint>();
    hint.places = std::move(places);

    hint.swipeRoot = root.AddChild("Swipe", Centre(10, 10));
    hint.swipeRoot->SetActive(false);
    hint.swipeImage = AddPicture(*hint.swipeRoot, Centre(180, 180), "Arrow");

    hint.touchImage = root.AddChild("Touch", Centre(70, 70)).Add<Disc>();
    hint.fingerRoot = root.AddChild("Finger", Centre(10, 10));
    const auto addDisc = [](SceneObject& object, const Color& color) { object.Add<Disc>().SetColor(color); };
    hint.holdImage = hint.fingerRoot->AddChild("Hold", Centre(120, 120));
    addDisc(*hint.holdImage, Palette::gold);
    hint.cardRoot = AddPanel(
        *hint.fingerRoot, Centre(150, 210),
        {.fill = Palette::bone, .line = Palette::ink, .ink = Palette::ink, .lineWidth = Line::panel});
    Image& back = AddPicture(*hint.cardRoot, Fill().Inset(12, 12));
    back.SetColor(Palette::dusk);
    AddPicture(back, Centre(90, 90), "Fang").SetColor(Palette::haze);
    // The pivot is the fingertip, so that the finger points at the exact position.
    hint.fingerImage = hint.fingerRoot->AddChild("Image", {{0.5F, 0.5F}, {0.5F, 0.5F}, {0.42F, 0.9F}, {}, {190, 190}});
    AddPicture(*hint.fingerImage, Fill(), "Finger");

    hint.actionText = AddText(root, Centre(900, 100), Type::heading);
    hint.actionText->SetColor(Palette::bone);
    hint.actionText->SetOutline(7, Palette::ink);
    hint.actionText->SetWraps(false);
    hint.actionText->Object().SetActive(false);
    hint.fingerRoot->SetActive(false);
    hint.touchImage->Object().SetActive(false);
    return hint;
}

} // namespace ZUB
