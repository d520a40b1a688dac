#pragma once

#include "platform/figure/Gltf.h"

#include <span>

namespace Art
{

// What a line runs through, and where its edges lie.
struct Knot
{
    Platform::SkinMesh::Vertex vertex;
    Platform::Vector3 across;
};

struct Brush
{
    std::uint8_t color = 0;
    float width = 0.008F;
    float blunt = 0; // 0: thins out towards both ends; 1: as thick there
    std::int8_t glow = 0;
};

// Draws a line on a figure.
void AddLine(Platform::GltfModel& model, std::span<const Knot> knots, const Brush& brush);

} // namespace Art
