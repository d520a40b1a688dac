#pragma once

#include "platform/tween/Tween.h"

#include <functional>
#include <memory>

namespace Platform
{

namespace Detail
{
class Timeline;
}

// Tweens, waits and calls in a fixed order: our timeline. It can be played again, stopped and set to any time. Ends its
// tweens when it goes. Times are in seconds.
//
//     _flash = Sequence(*this);
//     _flash.Append(Tween(text, k_scale, {1, 1, 1}, 0.2F).Easing(Ease::OutBack)).Wait(1).Append([view] { … });
//     _flash.Play();
class Sequence
{
public:
    Sequence(); // for a member that holds none yet: playing it does nothing
    // Nothing moves once the owner is destroyed.
    explicit Sequence(SceneObject& owner);
    ~Sequence();
    Sequence(Sequence&& other) noexcept;
    Sequence& operator=(Sequence&& other) noexcept;

    // All parts are added before it is played.
    //
    // A tween that has just been made; from now on it runs only as a part of this. However often it is played, it
    // begins at the value that it found the first time.
    Sequence& Append(const TweenHandle& tween) { return Insert(Duration(), tween); }
    Sequence& Insert(float time, const TweenHandle& tween);
    Sequence& Append(Sequence part) { return Insert(Duration(), std::move(part)); }
    Sequence& Insert(float time, Sequence part);
    Sequence& Append(std::function<void()> call) { return Insert(Duration(), std::move(call)); }
    Sequence& Insert(float time, std::function<void()> call);
    Sequence& Wait(float seconds);
    // Begins again whenever it has reached its end.
    Sequence& Repeat();

    void Play(); // from its current time
    void Stop(); // and back to time 0; what has changed stays
    bool IsPlaying() const;

    // Past the end, everything stands as after the end. Calls that are jumped over aren't made.
    float Time() const;
    void SetTime(float time);
    float Duration() const;

private:
    std::shared_ptr<Detail::Timeline> _timeline;
};

} // namespace Platform
