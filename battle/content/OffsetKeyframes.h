#pragma once

#include "battle/content/State.h"

#include <vector>

namespace ZUB
{

// A battler's offset at some tick of a move, relative to where the move began: sideways, forward.
struct OffsetKeyframe
{
    int tick = 0;
    Float2 offset;
};

// The battler's movement in each tick. After the last keyframe, the battler keeps its speed until the state ends.
Track<Float2> MovementTrack(const std::vector<OffsetKeyframe>& keyframes);

// The offset at any tick, linearly interpolated.
Float2 OffsetAt(const std::vector<OffsetKeyframe>& keyframes, int tick);

// Reads and validates a JSON field of keyframes.
void ReadOffsetKeyframes(Platform::JsonReader& json, std::vector<OffsetKeyframe>& keyframes);

} // namespace ZUB
