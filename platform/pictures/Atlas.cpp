#include "platform/pictures/Atlas.h"

#include "platform/pictures/OpenGL.h"
#include "platform/pictures/Pixels.h"
#include "platform/pictures/Shelves.h"
#include "platform/pictures/Texels.h"

#include <stdexcept>
#include <vector>

namespace Platform
{
namespace
{

constexpr int k_side = 2048;
// Each layer is also kept at half and at quarter size. A sprite has whole texels there, too, and the margin holds.
constexpr int k_levels = 3;
constexpr int k_unit = 1 << (k_levels - 1);
constexpr int k_largestShared = 1024; // pixels a side

int RoundUp(int size) { return (size + k_unit - 1) / k_unit * k_unit; }

// With its margin on all sides, and more at the top and on the right to make whole units.
Pixels AddMargin(const Pixels& pixels)
{
    constexpr int k_margin = Atlas::k_margin;
    Pixels framed{RoundUp(pixels.width + 2 * k_margin), RoundUp(pixels.height + 2 * k_margin), {}};
    framed.rgba.resize(std::size_t{4} * framed.width * framed.height);
    if (pixels.rgba.empty())
        return framed;
    const int top = framed.height - k_margin - pixels.height;
    for (int y = -1; y <= pixels.height; ++y)
        for (int x = -1; x <= pixels.width; ++x)
        {
            const int fromX = std::clamp(x, 0, pixels.width - 1);
            const int fromY = std::clamp(y, 0, pixels.height - 1);
            std::copy_n(
                &pixels.rgba[4 * (static_cast<std::size_t>(pixels.width) * fromY + fromX)], 4,
                &framed.rgba[4 * (static_cast<std::size_t>(framed.width) * (top + y) + k_margin + x)]);
        }
    return framed;
}

} // namespace

class Atlas::Layers final : public Texture
{
public:
    Layers() : Texture(k_side, k_side) {}

    struct Spot
    {
        int layer;
        Shelves::Spot place;
        int width;
    };

    Spot Add(Texels texels)
    {
        Spot spot{0, {}, texels.width};
        for (;; ++spot.layer)
        {
            if (spot.layer == static_cast<int>(_shelves.size()))
                _shelves.emplace_back(k_side);
            spot.place = _shelves[static_cast<std::size_t>(spot.layer)].Take(texels.width, texels.height);
            if (spot.place.x >= 0)
                break;
        }
        _waiting.push_back({spot, std::move(texels)});
        return spot;
    }

    void Remove(const Spot& spot) { _shelves[static_cast<std::size_t>(spot.layer)].Return(spot.place, spot.width); }

    void Bind(int unit) const override
    {
        glActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(unit));
        glBindTexture(GL_TEXTURE_2D_ARRAY, _texture);
        if (_storedLayers < static_cast<GLsizei>(_shelves.size()))
            Grow();
        for (Waiting& next : _waiting)
            Upload(next);
        _waiting.clear();
    }

private:
    // Not yet on the graphics card.
    struct Waiting
    {
        Spot spot;
        Texels texels;
    };

    void Grow() const
    {
        const GLuint former = _texture;
        const GLsizei formerLayers = _storedLayers;
        _storedLayers = static_cast<GLsizei>(_shelves.size());
        glGenTextures(1, &_texture);
        glBindTexture(GL_TEXTURE_2D_ARRAY, _texture);
        for (GLint level = 0; level < k_levels; ++level)
            glTexImage3D(
                GL_TEXTURE_2D_ARRAY, level, GL_RGBA8, k_side >> level, k_side >> level, _storedLayers, 0, GL_RGBA,
                GL_UNSIGNED_BYTE, nullptr);
        glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_MAX_LEVEL, k_levels - 1);
        SetSmoothScaling(GL_CLAMP_TO_EDGE);
        if (former == 0)
            return;

        GLint reading = 0;
        glGetIntegerv(GL_READ_FRAMEBUFFER_BINDING, &reading);
        GLuint framebuffer = 0;
        glGenFramebuffers(1, &framebuffer);
        glBindFramebuffer(GL_READ_FRAMEBUFFER, framebuffer);
        for (GLint level = 0; level < k_levels; ++level)
            for (GLint layer = 0; layer < formerLayers; ++layer)
            {
                glFramebufferTextureLayer(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, former, level, layer);
                glCopyTexSubImage3D(GL_TEXTURE_2D_ARRAY, level, 0, 0, layer, 0, 0, k_side >> level, k_side >> level);
            }
        glBindFramebuffer(GL_READ_FRAMEBUFFER, static_cast<GLuint>(reading));
        glDeleteFramebuffers(1, &framebuffer);
        glDeleteTextures(1, &former);
    }

    static void Upload(Waiting& next)
    {
        const auto [x, y] = next.spot.place;
        Texels texels = std::move(next.texels);
        for (GLint level = 0; level < k_levels; ++level)
        {
            if (level > 0)
                texels = texels.Halved();
            glTexSubImage3D(
                GL_TEXTURE_2D_ARRAY, level, x >> level, y >> level, next.spot.layer, texels.width, texels.height, 1,
                GL_RGBA, GL_UNSIGNED_BYTE, texels.rgba.data());
        }
    }

    std::vector<Shelves> _shelves; // one a layer
    mutable std::vector<Waiting> _waiting;
    mutable GLuint _texture = 0;
    mutable GLsizei _storedLayers = 0;
};

Atlas& Atlas::Shared()
{
    static Atlas& atlas = *new Atlas; // outlives every sprite
    return atlas;
}

Atlas::Atlas() : _layers(std::make_shared<Layers>()), _texture(_layers)
{
    _whitePatch = Add({4, 4, std::vector<std::uint8_t>(4 * 4 * 4, 255)});
    _white = *_whitePatch;
    _white.rect.min = _white.rect.max = _white.rect.Centre(); // so that no edge shows, however large it is drawn
}

std::shared_ptr<const Sprite> Atlas::Add(const Pixels& pixels, const Edges& border, float pixelsPerUnit)
{
    if (pixels.rgba.size() != std::size_t{4} * pixels.width * pixels.height)
        throw std::invalid_argument("An image for the atlas has another size than it says.");
    const Vector2 size{static_cast<float>(pixels.width), static_cast<float>(pixels.height)};
    constexpr Vector2 margin{k_margin, k_margin};
    if (pixels.width > k_largestShared || pixels.height > k_largestShared)
        return std::make_shared<Sprite>(Sprite{
            Texture::FromPixels(AddMargin(pixels)), {margin, margin + size}, 0, size, {}, border, pixelsPerUnit});

    const Layers::Spot spot = _layers->Add(Texels::Of(AddMargin(pixels)));
    const Vector2 corner = Vector2{static_cast<float>(spot.place.x), static_cast<float>(spot.place.y)} + margin;
    return std::shared_ptr<const Sprite>(
        new Sprite{_texture, {corner, corner + size}, static_cast<float>(spot.layer), size, {}, border, pixelsPerUnit},
        [layers = _layers, spot](const Sprite* sprite) {
            layers->Remove(spot);
            delete sprite;
        });
}

} // namespace Platform
