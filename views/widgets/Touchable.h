#pragma once

#include "platform/drawing/Graphic.h"

namespace ZUB
{

// An invisible graphic that receives touches.
class Touchable : public Platform::Graphic
{
protected:
    void BuildMesh(Platform::Mesh& /*mesh*/, const Platform::MeshSpace& /*space*/) override {}
};

} // namespace ZUB
