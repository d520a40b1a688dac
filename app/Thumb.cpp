#include "app/Thumb.h"

#include "app/GameRobot.h"
#include "platform/frame/FrameLoop.h"
#include "platform/scene/Canvas.h"
#include "platform/scene/Scenes.h"
#include "platform/ui/Pointers.h"
#include "platform/window/InputEvent.h"
#include "views/battle/hud/ActionWheelControl.h"
#include "views/battle/hud/BattleHUD.h"
#include "views/battle/hud/BattleTutorial.h"
#include "views/battle/hud/Hand.h"
#include "views/elements/Card.h"

namespace ZUB
{

using namespace Platform;

namespace
{

constexpr double k_testBattle = 20; // seconds until the bot leaves a test battle
constexpr int k_toRead = 150;       // frames that the score is shown before the bot accepts it

BattleHUDPresenter* FindHUD()
{
    for (Scene* scene : {&Scenes::Current().Surviving(), &Scenes::Current().Active()})
        for (const auto& root : scene->Objects())
            for (auto* hud : root->FindAllBelow<BattleHUDPresenter>())
                if (hud->IsActive())
                    return hud;
    return nullptr;
}

Vector2 MiddleOf(const SceneObject& object)
{
    const auto corners = object.WorldCorners();
    return (corners[0].XY() + corners[2].XY()) * 0.5F;
}

// Cards that can't be played are darkened.
std::optional<Vector2> FindBrightCard(const SceneObject& slot)
{
    const auto* card = slot.FindBelow<CardView>();
    if (!card || !card->IsActive() || card->face->Tint().r < 1)
        return std::nullopt;
    return MiddleOf(slot);
}

} // namespace

Thumb::Thumb(FrameLoop& frames, Pointers& pointers)
    : _frames(frames), _pointers(pointers), _acting(frames.On(FrameEvent::Input, [this] { Act(); }))
{}

void Thumb::Act()
{
    if (_isHome)
        return;
    if (!_plan.empty())
    {
        const auto place = _plan.front();
        _plan.pop_front();
        return MoveTo(place);
    }
    if (auto* hud = FindHUD())
        Fight(*hud);
    else if (_fightBegin)
        Leave();
}

void Thumb::Fight(BattleHUDPresenter& hud)
{
    if (!_fightBegin)
        _fightBegin = _frames.RealTime();
    if (hud.battleTutorialPresenter->IsActive())
        return Follow(*hud.battleTutorialPresenter->hint);
    if (hud.quitButton->IsActive() && _frames.RealTime() > *_fightBegin + k_testBattle)
        return Tap(MiddleOf(*hud.quitButton));

    // Dashes at the opponent, strikes a few times and then plays a card.
    constexpr int k_blows = 5;
    const Vector2 middle = MiddleOf(hud.localActionWheelControl->Object());
    const int step = _round++ % (k_blows + 2);
    if (step == 0)
        return Swipe(middle, {0, 1.5F * hud.localActionWheelControl->GetAdjustedSwipeThreshold()});
    if (step <= k_blows)
    {
        Tap(middle);
        return Rest(6);
    }
    for (const auto& slot : hud.handPresenter->handCards)
        if (const auto card = FindBrightCard(*slot))
        {
            Tap(*card);
            return Rest(20);
        }
}

// Imitates the finger that the tutorial shows on the screen.
void Thumb::Follow(const TutorialHint& hint)
{
    const bool isPressing = hint.holdImage->IsActive();
    MoveTo(isPressing ? std::optional(MiddleOf(*hint.fingerRoot)) : std::nullopt);
}

void Thumb::Leave()
{
    MoveTo(std::nullopt);
    if (FindButton("Fight"))
    {
        _isHome = true;
        return;
    }
    for (const char* button : {"Accept", "Back"}) // Back leaves the settings, from which the tutorial was started
        if (const auto place = FindButton(button))
        {
            Rest(k_toRead);
            Tap(*place);
            return Rest(30);
        }
    _isHome = FindButton("Loadout").has_value(); // true in the friends list, too, where friendly fights end
}

void Thumb::Tap(Vector2 place, int frames)
{
    _plan.insert(_plan.end(), static_cast<std::size_t>(frames), place);
    Rest(1);
}

void Thumb::Swipe(Vector2 from, Vector2 way)
{
    constexpr int k_frames = 3;
    for (int i = 0; i <= k_frames; ++i)
        _plan.emplace_back(from + way * (static_cast<float>(i) / k_frames));
    Rest(12);
}

void Thumb::MoveTo(const std::optional<Vector2>& place)
{
    using Kind = InputEvent::Kind;
    const auto former = std::exchange(_place, place);
    if (place && place != former)
        _pointers.Handle({.kind = former ? Kind::PointerMoved : Kind::PointerDown, .position = *place});
    else if (former && !place)
        _pointers.Handle({.kind = Kind::PointerUp, .position = *former});
}

} // namespace ZUB
