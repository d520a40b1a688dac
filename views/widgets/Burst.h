#pragma once

#include "platform/drawing/Graphic.h"

namespace ZUB
{

// Rays from a point of the rectangle to its edges: a background for fighters, titles and rewards.
class Burst : public Platform::Graphic
{
public:
    // Side of a square that covers screens up to 32:9 even while it turns.
    static constexpr float k_screen = 7400;

    Platform::Vector2 source{0.5F, 0.5F}; // position in the rectangle, from 0 to 1
    float cut = 0;                        // size of two cut corners, like Plate::Style::cut

protected:
    void BuildMesh(Platform::Mesh& mesh, const Platform::MeshSpace& space) override;
};

} // namespace ZUB
