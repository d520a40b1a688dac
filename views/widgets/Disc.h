#pragma once

#include "platform/drawing/Graphic.h"

namespace ZUB
{

// As round as its rectangle allows: a light, a dot, a sample of a colour.
class Disc : public Platform::Graphic
{
protected:
    void BuildMesh(Platform::Mesh& mesh, const Platform::MeshSpace& space) override;
};

} // namespace ZUB
