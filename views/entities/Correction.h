#pragma once

#include "platform/figure/Skeleton.h"
#include "platform/scene/Pose.h"

#include <array>
#include <optional>

namespace ZUB
{

// Keeps a body from jumping when a rollback has changed what was shown of it. A state that was found late is caught up
// from its start, faster than it went; whatever else was wrong fades. This only looks on: no tick depends on it.
class Correction
{
public:
    struct Moment
    {
        Platform::Pose place;
        Platform::Posture posture;
        // What he does, and for how long. Nothing for who never does anything late.
        const void* recipe = nullptr;
        int frame = 0;

        friend bool operator==(const Moment&, const Moment&) = default;
    };

    // This share of a difference is left after a tick.
    explicit Correction(float kept = 0.8F) : _kept(kept) {}

    // How a tick came out, again after each rollback. Of the last one, only a share may be shown.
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
    float _shownUntil = 0;         // the former present
    std::optional<int> _wrongFrom; // the first of the shown ticks that turned out otherwise
    std::optional<int> _lateFrom;  // the first in which he does something else

    float _behind = 0; // ticks
    float _haste = 0;
    float _share = 0; // that is left of the difference
    Moment _difference;
};

} // namespace ZUB
