#pragma once

#include <algorithm>
#include <cmath>

namespace ZUB
{

// Wraps the value into [-length / 2, length / 2).
inline float RepeatCentralized(float value, float length)
{
    const float half = length * 0.5f;
    const float shifted = value + half;
    return std::clamp(shifted - std::floor(shifted / length) * length, 0.0f, length) - half;
}

} // namespace ZUB
