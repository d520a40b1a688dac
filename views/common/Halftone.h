#pragma once

#include "platform/drawing/Graphic.h"

namespace ZUB
{

// A screen of printed dots: quiets what lies behind, and keeps touches from it.
class Halftone : public Platform::Graphic
{
protected:
    void BuildMesh(Platform::Mesh& mesh, const Platform::MeshSpace& space) override;
};

} // namespace ZUB
