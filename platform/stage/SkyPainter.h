#pragma once

#include "platform/pictures/OpenGL.h"
#include "platform/scene/Geometry.h"

#include <functional>

namespace Platform
{

class Sky;

// Draws the sky wherever nothing is in front of it.
class SkyPainter
{
public:
    SkyPainter();
    ~SkyPainter();
    SkyPainter(const SkyPainter&) = delete;
    SkyPainter& operator=(const SkyPainter&) = delete;

    // For compiling the shader early: calls `draw` with the sky's program, in the OpenGL state that Draw uses.
    void Prepare(const std::function<void(const Program& program)>& draw) const;
    // `reach` is half the view frustum's width and height at distance 1.
    void Draw(const Sky& sky, const Matrix& camera, Vector2 reach) const;

private:
    Program _program;
    GLuint _noVertices = 0;
};

} // namespace Platform
