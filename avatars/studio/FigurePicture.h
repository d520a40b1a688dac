#pragma once

#include "platform/figure/Gltf.h"
#include "platform/pixels/Pixels.h"

#include <optional>

namespace ZUB
{

// From where a picture is taken, in the figure's space, and on what ground: clear without one.
struct FigureView
{
    Platform::Vector3 from;
    Platform::Vector3 at;
    float fieldOfView = 32; // degrees, from bottom to top
    int size = 256;         // pixels, on either side
    std::optional<Platform::Color> ground;
};

// The figure in its posture as the stage shows it, with two tones and ink. Needs neither a display nor the main thread.
Platform::Pixels PaintFigure(
    const Platform::GltfModel& model, const Platform::Skeleton& skeleton, const Platform::Posture& posture,
    const FigureView& view);

} // namespace ZUB
