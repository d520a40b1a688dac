#pragma once

#include "platform/pictures/OpenGL.h"
#include "platform/scene/Geometry.h"

#include <functional>

namespace Platform
{

class Sky;

// Draws the sky wherever nothing stands before it.
class SkyPainter
{
public:
    SkyPainter();
    ~SkyPainter();
    SkyPainter(const SkyPainter&) = delete;
    SkyPainter& operator=(const SkyPainter&) = delete;

    // Has something drawn in each way that the sky will be.
    void Prepare(const std::function<void(const Program& program)>& draw) const;
    // The camera sees that far to the side and up, a unit ahead.
    void Draw(const Sky& sky, const Matrix& camera, Vector2 reach) const;

private:
    Program _program;
    GLuint _noVertices = 0;
};

} // namespace Platform
