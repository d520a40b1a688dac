#pragma once

#include "platform/drawing/Graphic.h"

namespace ZUB
{

// Can be touched, and isn't seen.
class Touchable : public Platform::Graphic
{
protected:
    void BuildMesh(Platform::Mesh& /*mesh*/, const Platform::MeshSpace& /*space*/) override {}
};

} // namespace ZUB
