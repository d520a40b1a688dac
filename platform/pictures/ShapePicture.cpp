#include "platform/pictures/ShapePicture.h"

namespace Platform
{

ShapePicture::~ShapePicture()
{
    glDeleteFramebuffers(1, &_framebuffer);
    glDeleteTextures(1, &_texture);
}

void ShapePicture::Clear(int width, int height, int layers)
{
    if (_texture == 0)
    {
        glGenTextures(1, &_texture);
        glGenFramebuffers(1, &_framebuffer);
    }
    if (_width != width || _height != height || _layers < layers)
    {
        _width = width;
        _height = height;
        _layers = layers;
        glBindTexture(GL_TEXTURE_2D_ARRAY, _texture);
        glTexImage3D(GL_TEXTURE_2D_ARRAY, 0, GL_RGBA8, width, height, layers, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
        glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
    }
    glClearColor(0, 0, 0, 0);
    for (int layer = 0; layer < layers; ++layer)
    {
        Begin(layer);
        glClear(GL_COLOR_BUFFER_BIT);
    }
}

void ShapePicture::Begin(int layer) const
{
    glBindFramebuffer(GL_FRAMEBUFFER, _framebuffer);
    glFramebufferTextureLayer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, _texture, 0, layer);
    glViewport(0, 0, _width, _height);
}

void ShapePicture::Bind(int unit) const
{
    glActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(unit));
    glBindTexture(GL_TEXTURE_2D_ARRAY, _texture);
}

} // namespace Platform
