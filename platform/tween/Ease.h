#pragma once

#include <cstdint>

namespace Platform
{

enum class Ease : std::uint8_t
{
    Linear,
    InQuad,
    OutQuad,
    InOutQuad,
    InCubic,
    OutCubic,
    InOutCubic,
    InExpo,
    OutExpo,
    InOutExpo,
    InBack,
    OutBack,
    InOutBack,
};

inline constexpr float k_defaultOvershoot = 1.70158F; // overshoots by 10 %

// Maps linear progress, from 0 to 1, to eased progress.
float Eased(Ease ease, float time, float overshoot = k_defaultOvershoot);

} // namespace Platform
