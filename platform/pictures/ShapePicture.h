#pragma once

#include "platform/pictures/OpenGL.h"

namespace Platform
{

// How much of each pixel of the screen the shapes of masks let through, in several layers: as much as there is alpha.
class ShapePicture
{
public:
    ShapePicture() = default;
    ~ShapePicture();
    ShapePicture(const ShapePicture&) = delete;
    ShapePicture& operator=(const ShapePicture&) = delete;

    // Lets nothing through, so far.
    void Clear(int width, int height, int layers);
    // Drawing goes there from now on.
    void Begin(int layer) const;
    void Bind(int unit) const;

private:
    GLuint _texture = 0;
    GLuint _framebuffer = 0;
    int _width = 0;
    int _height = 0;
    int _layers = 0;
};

} // namespace Platform
