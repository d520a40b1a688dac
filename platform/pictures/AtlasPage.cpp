#include "platform/pictures/AtlasPage.h"

#include "platform/pictures/OpenGL.h"

namespace Platform
{

AtlasPage::AtlasPage(int side, int layers)
    : Texture(side, side), _layers(static_cast<std::size_t>(layers), Shelves(side))
{}

AtlasPage::~AtlasPage()
{
    if (_texture != 0)
        glDeleteTextures(1, &_texture);
}

std::optional<AtlasPage::Spot> AtlasPage::Add(std::vector<Texels>& levels, int firstLayer)
{
    const int width = levels[0].width;
    for (int layer = firstLayer; layer < static_cast<int>(_layers.size()); ++layer)
    {
        const Shelves::Spot place = _layers[static_cast<std::size_t>(layer)].Take(width, levels[0].height);
        if (place.x < 0)
            continue;
        const Spot spot{layer, place, width};
        _waiting.push_back({spot, std::move(levels)});
        ChangePixels();
        return spot;
    }
    return std::nullopt;
}

void AtlasPage::Remove(const Spot& spot)
{
    _layers[static_cast<std::size_t>(spot.layer)].Return(spot.place, spot.width);
}

void AtlasPage::Bind(int unit) const
{
    glActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(unit));
    if (_texture == 0)
        Allocate();
    glBindTexture(GL_TEXTURE_2D_ARRAY, _texture);
    for (const Waiting& next : std::exchange(_waiting, {}))
        for (GLint level = 0; level < k_levels; ++level)
        {
            const Texels& texels = next.levels[static_cast<std::size_t>(level)];
            glTexSubImage3D(
                GL_TEXTURE_2D_ARRAY, level, next.spot.place.x >> level, next.spot.place.y >> level, next.spot.layer,
                texels.width, texels.height, 1, GL_RGBA, GL_UNSIGNED_BYTE, texels.rgba.data());
        }
}

void AtlasPage::Allocate() const
{
    glGenTextures(1, &_texture);
    glBindTexture(GL_TEXTURE_2D_ARRAY, _texture);
    // Set before the allocation, so that drivers allocate memory for all levels at once.
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_MAX_LEVEL, k_levels - 1);
    SetSmoothScaling(GL_CLAMP_TO_EDGE);
    for (GLint level = 0; level < k_levels; ++level)
        glTexImage3D(
            GL_TEXTURE_2D_ARRAY, level, GL_RGBA8, Width() >> level, Height() >> level,
            static_cast<GLsizei>(_layers.size()), 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
}

} // namespace Platform
