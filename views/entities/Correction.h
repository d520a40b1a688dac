#pragma once

#include "platform/figure/Skeleton.h"
#include "platform/scene/Pose.h"

#include <array>
#include <optional>

namespace ZUB
{

// Smooths the motion of a body after a rollback has changed what was already shown. A state that became known late is
// replayed from its start, but faster, until it has caught up. Other differences fade out. This affects the display
// alone: no tick depends on it.
class Correction
{
public:
    struct Moment
    {
        Platform::Pose place;
        Platform::Posture posture;
        // The battler's state. Null where its changes never become known late.
        const void* recipe = nullptr;
        int frame = 0;

        friend bool operator==(const Moment&, const Moment&) = default;
    };

    // `kept` is the share of a difference that remains after each tick.
    explicit Correction(float kept = 0.8F) : _kept(kept) {}

    // The result of a tick, again after each rollback. The share is below 1 for a partial tick at a frame's end.
    void Record(int tick, float share, const Moment& moment);
    // Once a frame. Null if what was recorded last can be shown as it is.
    const Moment* Show();

private:
    static constexpr int k_ticks = 32; // more than are ever predicted

    struct Tick
    {
        int tick = -1;
        Moment moment;
    };
    Tick& At(int tick) { return _ticks[static_cast<std::size_t>(tick % k_ticks)]; }
    void Restore(float time, Moment& moment);
    void Compare();

    const float _kept;
    std::array<Tick, k_ticks> _ticks;
    Moment _present;
    float _now = 0; // ticks
    Moment _shown;
    float _shownUntil = 0;         // _now in the last frame
    std::optional<int> _wrongFrom; // the first shown tick that was mispredicted
    std::optional<int> _lateFrom;  // the first one with another state

    float _lag = 0; // ticks that the picture lags behind _now
    float _catchUpRate = 0;
    float _share = 0; // of _difference that is still shown
    Moment _difference;
};

} // namespace ZUB
