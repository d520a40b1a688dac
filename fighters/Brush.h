#pragma once

#include "platform/figure/Gltf.h"

#include <span>

namespace Art
{

// A point of a line, and the direction of the line's width.
struct Knot
{
    Platform::SkinMesh::Vertex vertex;
    Platform::Vector3 across;
};

struct Brush
{
    std::uint8_t color = 0;
    float width = 0.008F;
    float blunt = 0; // 0: tapers towards both ends; 1: doesn't taper
    std::int8_t glow = 0;
};

// Draws a line on a figure.
void AddLine(Platform::GltfModel& model, std::span<const Knot> knots, const Brush& brush);

} // namespace Art
