#pragma once

#include "platform/drawing/Graphic.h"

namespace ZUB
{

// A filled ellipse, as large as its rectangle: for lights, dots and colour samples.
class Disc : public Platform::Graphic
{
protected:
    void BuildMesh(Platform::Mesh& mesh, const Platform::MeshSpace& space) override;
};

} // namespace ZUB
