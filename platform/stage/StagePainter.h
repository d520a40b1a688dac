#pragma once

#include "platform/pictures/OpenGL.h"

#include <memory>

namespace Platform
{

class Camera;
class Texture;

// Draws the stage as a camera sees it.
class StagePainter
{
public:
    StagePainter();

    // Into the framebuffer that is bound, which has depth and the given size.
    void Draw(const Camera& camera, int width, int height) const;

private:
    Program _program;
    std::shared_ptr<const Texture> _white;
};

} // namespace Platform
