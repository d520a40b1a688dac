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
        // Identifies the battler's state. Null if his inputs never arrive late: then nothing has to be replayed.
        const void* recipe = nullptr;
        int frame = 0;

        friend bool operator==(const Moment&, const Moment&) = default;
    };

    // `kept` is the share of a difference that remains after each tick.
    explicit Correction(float kept = 0.8F) : _kept(kept) {}

    // Call after every simulated tick, also when a rollback repeats it. `share` is below 1 for the partial tick at a
    // frame's end.
    void Record(int tick, float share, const Moment& moment);
    // Call once a frame. Returns what to show instead of the last recorded moment, or null if that needs no correction.
    const Moment* Show();

private:
    static constexpr int k_ticks = 32; // more ticks than are ever predicted

    struct Tick
    {
        int tick = -1;
        Moment moment;
    };
    Tick& At(int tick) { return _ticks[static_cast<std::size_t>(tick % k_ticks)]; }
    void Restore(float time, Moment& moment);
    void Compare();

    float MotionSince(float time); // how much the body has moved from `time` until _now, in metres
    float TimeBefore(float motion);
    float MotionAfter(int tick);

    const float _kept;
    std::array<Tick, k_ticks> _ticks;
    Moment _present;
    float _now = 0; // time of the latest recorded moment, in ticks
    Moment _shown;
    float _shownUntil = 0;         // _now in the last frame
    std::optional<int> _wrongFrom; // the first shown tick that was mispredicted
    std::optional<int> _lateFrom;  // the first shown tick whose state was mispredicted

    // How much of the body's motion isn't shown yet, in metres (see MotionSince). In metres, not in ticks, so that
    // catching up slows down during quick blows. Otherwise, a single frame could show a whole blow.
    float _lag = 0;
    float _catchUpRate = 0; // metres per tick
    float _shownAt = 0;     // the time that the picture shows, in ticks
    float _share = 0;       // the share of _difference that is still shown
    Moment _difference;
};

} // namespace ZUB
