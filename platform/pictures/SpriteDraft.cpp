#include "platform/pictures/SpriteDraft.h"

#include "platform/pictures/AtlasPage.h"
#include "platform/pixels/Pixels.h"

#include <algorithm>
#include <stdexcept>

namespace Platform
{
namespace
{

constexpr int k_largestShared = 1000; // pixels a side; larger images get a texture of their own

int RoundUp(int size) { return (size + AtlasPage::k_unit - 1) / AtlasPage::k_unit * AtlasPage::k_unit; }

// Adds the margin on all sides, and pads the top and the right to multiples of AtlasPage::k_unit.
Pixels AddMargin(const Pixels& pixels)
{
    constexpr int k_margin = SpriteDraft::k_margin;
    Pixels framed{RoundUp(pixels.width + 2 * k_margin), RoundUp(pixels.height + 2 * k_margin), {}};
    framed.rgba.resize(std::size_t{4} * framed.width * framed.height);
    if (pixels.rgba.empty())
        return framed;
    const int top = framed.height - k_margin - pixels.height;
    for (int y = -1; y <= pixels.height; ++y)
    {
        const std::size_t row = std::size_t{4} * pixels.width * std::clamp(y, 0, pixels.height - 1);
        const std::uint8_t* from = &pixels.rgba[row];
        const std::uint8_t* last = from + std::size_t{4} * (pixels.width - 1);
        std::uint8_t* to = &framed.rgba[std::size_t{4} * (framed.width * (top + y) + k_margin - 1)];
        to = std::copy_n(from, 4, to);
        to = std::copy(from, last + 4, to);
        std::copy_n(last, 4, to);
    }
    return framed;
}

} // namespace

SpriteDraft::SpriteDraft(const Pixels& pixels, const Edges& border, float pixelsPerUnit)
{
    if (pixels.rgba.size() != std::size_t{4} * pixels.width * pixels.height)
        throw std::invalid_argument("An image for the atlas has another size than it says.");
    _sprite.size = {static_cast<float>(pixels.width), static_cast<float>(pixels.height)};
    _sprite.rect = {{k_margin, k_margin}, Vector2{k_margin, k_margin} + _sprite.size};
    _sprite.border = border;
    _sprite.pixelsPerUnit = pixelsPerUnit;
    const Pixels framed = AddMargin(pixels);
    if (pixels.width > k_largestShared || pixels.height > k_largestShared)
    {
        _sprite.texture = Texture::FromPixels(framed);
        return;
    }
    _levels.push_back(Texels::Of(framed));
    while (_levels.size() < AtlasPage::k_levels)
        _levels.push_back(_levels.back().Halved());
}

} // namespace Platform
