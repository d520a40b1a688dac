#pragma once

#include "platform/base/Vector2.h"
#include "platform/reactive/DisposableHandle.h"

#include <deque>
#include <optional>

namespace Platform
{
class FrameLoop;
class Pointers;
class SceneObject;
} // namespace Platform

namespace ZUB
{

class BattleHUDPresenter;
class TutorialHint;

// A bot that plays every fight like a person: with one finger, and knowing only what the HUD shows. It leaves a test
// battle after a while, accepts the score, and stops once the home screen is back.
class Thumb
{
public:
    Thumb(Platform::FrameLoop& frames, Platform::Pointers& pointers);

    bool IsHome() const { return _isHome; }

private:
    void Act();
    void Fight(BattleHUDPresenter& hud);
    void Follow(const TutorialHint& hint);
    void Leave();

    // Tap, Swipe and Rest extend the plan, which has one entry per frame. nullopt means that the finger is up.
    void Tap(Platform::Vector2 place, int frames = 2);
    void Swipe(Platform::Vector2 from, Platform::Vector2 way);
    void Rest(int frames) { _plan.insert(_plan.end(), static_cast<std::size_t>(frames), std::nullopt); }
    void MoveTo(const std::optional<Platform::Vector2>& place);

    Platform::FrameLoop& _frames;
    Platform::Pointers& _pointers;
    std::deque<std::optional<Platform::Vector2>> _plan;
    std::optional<Platform::Vector2> _place; // where the finger presses
    std::optional<double> _fightBegin;       // in seconds of real time
    bool _isHome = false;                    // whether the home screen is back
    int _round = 0;
    Platform::DisposableHandle _acting;
};

} // namespace ZUB
