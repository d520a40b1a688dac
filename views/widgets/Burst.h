#pragma once

#include "platform/drawing/Graphic.h"

namespace ZUB
{

// Rays from the middle of its rectangle to its edges: behind whatever deserves a drum roll.
class Burst : public Platform::Graphic
{
protected:
    void BuildMesh(Platform::Mesh& mesh, const Platform::MeshSpace& space) override;
};

} // namespace ZUB
