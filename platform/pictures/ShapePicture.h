#pragma once

#include "platform/pictures/OpenGL.h"

namespace Platform
{

// Screen-sized alpha masks, in several layers, into which the shapes of masks are drawn.
class ShapePicture
{
public:
    ShapePicture() = default;
    ~ShapePicture();
    ShapePicture(const ShapePicture&) = delete;
    ShapePicture& operator=(const ShapePicture&) = delete;

    // Makes all layers transparent, so that nothing shows.
    void Clear(int width, int height, int layers);
    // Makes the layer the render target.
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
