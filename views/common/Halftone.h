#pragma once

#include "platform/drawing/Graphic.h"

namespace ZUB
{

// A backdrop of printed dots for dialogs: dims what is behind it and blocks touches.
class Halftone : public Platform::Graphic
{
protected:
    void BuildMesh(Platform::Mesh& mesh, const Platform::MeshSpace& space) override;
};

} // namespace ZUB
