#pragma once

#include "platform/render/Graphic.h"

namespace Gallery
{

// A hard shadow, thick as a stack of paper.
class Drop : public Platform::MeshEffect
{
public:
    Platform::Vector2 distance = {10, -12};
    Platform::ColorBytes color{0x17, 0x10, 0x1F, 255};

    void ModifyMesh(Platform::Mesh& mesh, const Platform::MeshSpace& space) override;
};

} // namespace Gallery
