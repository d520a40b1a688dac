#include "platform/pictures/Texture.h"

#include "platform/pictures/OpenGL.h"
#include "platform/pictures/Texels.h"
#include "platform/pixels/Pixels.h"

#include <stdexcept>

namespace Platform
{
namespace
{

class ImageTexture final : public Texture
{
public:
    ImageTexture(const Pixels& pixels, Edge edge, bool hasSmaller) : Texture(pixels.width, pixels.height), _edge(edge)
    {
        if (pixels.width < 1 || pixels.height < 1 ||
            pixels.rgba.size() != std::size_t{4} * pixels.width * pixels.height)
            throw std::invalid_argument("The pixels for a texture have no proper size.");
        _levels.push_back(Texels::Of(pixels));
        while (hasSmaller && (_levels.back().width > 1 || _levels.back().height > 1))
            _levels.push_back(_levels.back().Halved());
    }
    ~ImageTexture() override
    {
        if (_texture != 0)
            glDeleteTextures(1, &_texture);
    }

    void Bind(int unit) const override
    {
        glActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(unit));
        if (_texture == 0)
            Upload();
        else
            glBindTexture(GL_TEXTURE_2D_ARRAY, _texture);
    }

private:
    void Upload() const
    {
        glGenTextures(1, &_texture);
        glBindTexture(GL_TEXTURE_2D_ARRAY, _texture);
        GLint number = 0;
        for (const Texels& level : std::exchange(_levels, {}))
            glTexImage3D(
                GL_TEXTURE_2D_ARRAY, number++, GL_RGBA8, level.width, level.height, 1, 0, GL_RGBA, GL_UNSIGNED_BYTE,
                level.rgba.data());
        glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_MAX_LEVEL, number - 1);
        SetSmoothScaling(_edge == Edge::Repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE);
    }

    const Edge _edge;
    mutable std::vector<Texels> _levels; // mip levels, until they are uploaded
    mutable GLuint _texture = 0;
};

} // namespace

void Texture::Prepare() const
{
    if (HasContext())
        Bind(0);
}

std::shared_ptr<Texture> Texture::FromPixels(const Pixels& pixels, Edge edge)
{
    return std::make_shared<ImageTexture>(pixels, edge, true);
}

std::shared_ptr<Texture> Texture::FromFrame(const Pixels& pixels)
{
    return std::make_shared<ImageTexture>(pixels, Edge::Clamp, false);
}

} // namespace Platform
