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

// A timeline of tweens, waits and callbacks. It can be replayed, stopped and set to any time. Its destructor stops its
// tweens. Times are in seconds.
//
//     _flash = Sequence(*this);
//     _flash.Append(Tween(text, k_scale, {1, 1, 1}, 0.2F).Easing(Ease::OutBack)).Wait(1).Append([view] { … });
//     _flash.Play();
class Sequence
{
public:
    Sequence(); // an empty sequence, for members that are set later; playing it does nothing
    // The sequence stops when the owner is destroyed.
    explicit Sequence(SceneObject& owner);
    ~Sequence();
    Sequence(Sequence&& other) noexcept;
    Sequence& operator=(Sequence&& other) noexcept;

    // Add all parts before playing the sequence.
    //
    // The sequence takes over a tween, or ignores it if it has already started. In every replay, the tween starts from
    // the value that it found the first time.
    Sequence& Append(const TweenHandle& tween) { return Insert(Duration(), tween); }
    Sequence& Insert(float time, const TweenHandle& tween);
    Sequence& Append(Sequence part) { return Insert(Duration(), std::move(part)); }
    Sequence& Insert(float time, Sequence part);
    Sequence& Append(std::function<void()> call) { return Insert(Duration(), std::move(call)); }
    Sequence& Insert(float time, std::function<void()> call);
    Sequence& Wait(float seconds);
    // Loops endlessly.
    Sequence& Repeat();

    void Play(); // starts from the current time
    void Stop(); // rewinds to 0, but leaves animated values as they are
    bool IsPlaying() const;

    // A time past the end shows the final state. Callbacks that SetTime skips aren't called.
    float Time() const;
    void SetTime(float time);
    float Duration() const;

private:
    std::shared_ptr<Detail::Timeline> _timeline;
};

} // namespace Platform
