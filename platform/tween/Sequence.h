#pragma once

#include "platform/tween/Tween.h"

#include <functional>
#include <memory>

namespace Platform
{

// Tweens, waits and calls in a fixed order: our timeline. It can be played again, stopped and set to any time. Ends its
// tweens when it goes. Times are in seconds.
class Sequence
{
public:
    // Nothing moves once the owner is destroyed.
    explicit Sequence(const Ref<SceneObject>& owner);
    ~Sequence();
    Sequence(Sequence&&) noexcept;
    Sequence& operator=(Sequence&&) noexcept;

    // A tween that has just been made; from now on it runs only as a part of this. However often it is played, it
    // begins at the value that it found the first time.
    Sequence& Append(TweenHandle tween);
    Sequence& Insert(float time, TweenHandle tween);
    Sequence& Wait(float seconds);
    Sequence& Append(std::function<void()> call);
    Sequence& Insert(float time, std::function<void()> call);

    void Play(); // from its current time
    void Stop(); // and back to time 0; what has changed stays
    bool IsPlaying() const;

    // Past the end, everything stands as after the end. Calls that are jumped over aren't made.
    float Time() const;
    void SetTime(float time);
    float Duration() const;

private:
    struct State;
    std::unique_ptr<State> _state;
};

} // namespace Platform
