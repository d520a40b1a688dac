#pragma once

#include "platform/figure/Gltf.h"
#include "platform/pixels/Pixels.h"

#include <optional>

namespace ZUB
{

// The camera, in the figure's space, and the background, which is transparent by default.
struct FigureView
{
    Platform::Vector3 from;
    Platform::Vector3 at;
    float fieldOfView = 32; // degrees, vertically
    int size = 256;         // pixels, in width and height
    std::optional<Platform::Color> ground;
};

// Renders the figure in the game's style, with two-tone shading and outlines. Needs neither a display nor the main
// thread.
Platform::Pixels PaintFigure(
    const Platform::GltfModel& model, const Platform::Skeleton& skeleton, const Platform::Posture& posture,
    const FigureView& view);

} // namespace ZUB
