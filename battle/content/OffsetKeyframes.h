#pragma once

#include "battle/content/State.h"

#include <vector>

namespace ZUB
{

// Where a move has carried its battler by a tick, seen from where it began: sideways, forward.
struct OffsetKeyframe
{
    int tick = 0;
    Float2 offset;
};

// How far each tick moves the battler. The last stretch's speed lasts until the state ends.
Track<Float2> MovementTrack(const std::vector<OffsetKeyframe>& keyframes);

// The offset at any tick, in a straight line between two keyframes.
Float2 OffsetAt(const std::vector<OffsetKeyframe>& keyframes, int tick);

// The rule for fields that hold them.
void ReadOffsetKeyframes(Platform::JsonReader& json, std::vector<OffsetKeyframe>& keyframes);

} // namespace ZUB
