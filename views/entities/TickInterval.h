#pragma once

#include <algorithm>
#include <vector>

namespace Platform
{
class JsonReader;
}

namespace ZUB
{

struct TickInterval
{
    int start = 0;
    int duration = 0; // ticks; 0 for no end

    bool IsInInterval(int frame) const { return frame >= start && (duration <= 0 || frame < start + duration); }
    bool IsAtStartOfInterval(int frame) const { return frame == start; }
    bool IsAtEndOfInterval(int frame) const { return start + duration == frame + 1; }
};

// The ticks on which an element or a weapon's trail is shown. All by default.
struct TickIntervals
{
    std::vector<TickInterval> intervals{TickInterval()};

    bool IsInInterval(int frame) const { return Any(&TickInterval::IsInInterval, frame); }
    bool IsAtStartOfInterval(int frame) const { return Any(&TickInterval::IsAtStartOfInterval, frame); }
    bool IsAtEndOfInterval(int frame) const { return Any(&TickInterval::IsAtEndOfInterval, frame); }

private:
    bool Any(bool (TickInterval::*test)(int) const, int frame) const
    {
        return std::ranges::any_of(intervals, [&](const TickInterval& interval) { return (interval.*test)(frame); });
    }
};

// For example, [[5, 3], [20, 0]] means ticks 5 to 7, and all from 20 on.
void Read(Platform::JsonReader& json, TickIntervals& intervals);

} // namespace ZUB
