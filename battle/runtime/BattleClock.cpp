#include "battle/runtime/BattleClock.h"

#include "platform/frame/FrameLoop.h"
#include "simulation/BattleConstants.h"

#include <algorithm>
#include <cmath>

namespace ZUB
{
namespace
{

constexpr double k_tolerance = 0.1; // how much a steady frame's duration may deviate, as a fraction
constexpr float k_nudge = 0.1f;     // correction per frame, in ticks

} // namespace

void BattleClock::CountStableFrame()
{
    const double duration = _frameLoop.UnscaledFrameDuration() * _frameLoop.TargetFrameRate();
    _stableFrames = std::abs(duration - 1) < k_tolerance ? _stableFrames + 1 : 0;
}

AdjustedTime BattleClock::Advance(float time)
{
    CountStableFrame();
    const float ticks = (time + _offset) * BattleConstants::TicksPerSecond;
    int frame = static_cast<int>(std::floor(ticks));
    float fraction = std::max(ticks - static_cast<float>(frame), 0.0f);
    if (!IsSteady())
        return {frame, fraction};

    fraction = fraction > 0.5f ? fraction + k_nudge : std::max(fraction - k_nudge, 0.0f);
    if (fraction > 1)
    {
        frame++;
        fraction = 0;
    }
    _offset = (fraction + static_cast<float>(frame)) / BattleConstants::TicksPerSecond - time;
    return {frame, fraction};
}

} // namespace ZUB
