#include "tools/hands/Fingers.h"

#include "platform/base/Text.h"
#include "platform/scene/Screen.h"
#include "platform/ui/Selectable.h"
#include "tools/hands/Chance.h"
#include "tools/hands/Findings.h"
#include "tools/hands/HeldGame.h"
#include "tools/hands/SystemEvents.h"

#include <algorithm>

using namespace Platform;

void Fingers::Move(bool areAtRest)
{
    if (_mood-- <= 0)
    {
        _mood = _chance.Range(60, 1800);
        _pause = _chance.Any({2, 6, 12, 20, 20, 40});
        _most = _chance.Any({1, 1, 1, 2, 3, 6});
    }
    for (int i = 0; i < std::ssize(_fingers); ++i)
        Go(i);

    constexpr int k_restingPause = 600;
    const auto isBusy = [](const Finger& finger) { return (finger.isDown && !finger.isKept) || finger.again > 0; };
    const auto free = std::ranges::find_if(_fingers, [](const auto& f) { return !f.isDown && f.again == 0; });
    if (std::ranges::count_if(_fingers, isBusy) < _most && free != _fingers.end() &&
        _chance.OneIn(areAtRest ? k_restingPause : _pause))
        Begin(static_cast<int>(free - _fingers.begin()));
}

void Fingers::LiftAll()
{
    for (int i = 0; i < std::ssize(_fingers); ++i)
        if (std::exchange(_fingers[static_cast<std::size_t>(i)].isDown, false))
            Send(i);
    Forget();
}

void Fingers::Begin(int index)
{
    Finger finger{.isDown = true, .isMouse = index == 0 && _chance.OneIn(5)};
    const auto goal = _chance.Below(10) < 8 ? FindGoal() : std::nullopt;
    finger.at = finger.to = goal ? goal->at : Anywhere();
    const char* what = "tap";
    if (const int way = _chance.Below(20); way < 9)
        finger.left = _chance.Range(1, 5);
    else if (way < 12)
    {
        what = "double tap";
        finger.left = _chance.Range(1, 3);
        finger.again = _chance.Range(1, 3);
    }
    else if (way < 17)
    {
        what = "drag";
        finger.left = _chance.Range(2, 32);
        finger.to = _chance.OneIn(2) ? Anywhere() : finger.at + (Anywhere() - Vector2{0.5F, 0.5F}) * 0.4F;
    }
    else if (way < 19)
    {
        what = "hold";
        finger.left = _chance.Range(20, 120);
    }
    else
    {
        what = "keep";
        finger.left = _chance.Range(100, 3100);
        finger.isKept = true;
    }
    _findings.Did(Format(
        "{0} {1} with {2} at {3:0.00},{4:0.00}", what, goal ? goal->name : "anywhere", index, finger.at.x,
        finger.at.y));
    _fingers[static_cast<std::size_t>(index)] = finger;
    Send(index);
}

void Fingers::Go(int index)
{
    Finger& finger = _fingers[static_cast<std::size_t>(index)];
    if (!finger.isDown)
    {
        if (finger.again == 0)
            return;
        --finger.again;
        if (finger.again > 0)
            return;
        finger.isDown = true;
        finger.left = 1;
        return Send(index);
    }
    if (finger.left-- <= 0)
    {
        finger.isDown = false;
        return Send(index);
    }
    if (finger.to == finger.at)
        return;
    finger.at = finger.at + (finger.to - finger.at) * (1 / static_cast<float>(finger.left + 1));
    Send(index, true);
}

void Fingers::Send(int index, bool isMoving) const
{
    const Finger& finger = _fingers[static_cast<std::size_t>(index)];
    const Touch touch = isMoving ? Touch::Moved : finger.isDown ? Touch::Down : Touch::Up;
    finger.isMouse ? SendMouse(touch, finger.at) : SendFinger(touch, index, finger.at);
}

Vector2 Fingers::Anywhere()
{
    const auto any = [this] { return static_cast<float>(_chance.Range(-20, 1020)) / 1000; };
    const float x = any();
    return {x, any()};
}

// A random point on a visible object that takes touches, in pixels, y upwards.
std::optional<Vector2> Fingers::AnyPlace()
{
    const auto& entries = _game.interface.graphics.Entries();
    if (entries.empty())
        return std::nullopt;
    const auto& entry = _chance.Any(entries);
    if (!entry.takesTouches)
        return std::nullopt;
    const auto corners = entry.object->WorldCorners();
    const Vector2 part = _chance.OneIn(3) ? Anywhere() : Vector2{0.5F, 0.5F};
    const Vector2 place = corners[0].XY() + (corners[2].XY() - corners[0].XY()) * part;
    const Vector2 size = CurrentScreen().size;
    if (place.x < 0 || place.y < 0 || place.x >= size.x || place.y >= size.y)
        return std::nullopt;
    return place;
}

std::optional<Fingers::Goal> Fingers::FindGoal()
{
    constexpr int k_tries = 100;
    constexpr int k_places = 20;
    _game.interface.graphics.Refresh();
    const std::string& screens = _game.Screens();
    const std::string top = screens.substr(screens.rfind(' ') + 1) + '/';
    const Vector2 size = CurrentScreen().size;
    std::optional<Goal> best;
    std::string bestKind;
    int least = 0;
    for (int i = 0, found = 0; i < k_tries && found < k_places; ++i)
    {
        const auto place = AnyPlace();
        const auto object = place ? _game.interface.pointers.FindPressable(*place) : nullptr;
        if (!object)
            continue;
        ++found;
        const std::string name = object->Name();
        const std::string kind = top + name.substr(0, name.find(' ')); // "Card AxeKick" counts as "Card"
        const int weight = _touches[kind] * (object->Find<Selectable>() ? 1 : 6) + _chance.Below(3);
        if (best && weight >= least)
            continue;
        least = weight;
        best = Goal{{place->x / size.x, 1 - place->y / size.y}, top + name};
        bestKind = kind;
    }
    if (best)
        ++_touches[bestKind];
    return best;
}
