#include "platform/pictures/Texels.h"

#include "platform/pixels/Pixels.h"

#include <algorithm>

namespace Platform
{

Texels Texels::Of(const Pixels& pixels)
{
    Texels texels{pixels.width, pixels.height, {}};
    texels.rgba.resize(pixels.rgba.size());
    const std::size_t row = std::size_t{4} * pixels.width;
    for (int y = 0; y < pixels.height; ++y)
    {
        const std::uint8_t* from = pixels.rgba.data() + row * (pixels.height - 1 - y);
        std::uint8_t* to = texels.rgba.data() + row * y;
        for (int x = 0; x < pixels.width; ++x, from += 4, to += 4)
        {
            const unsigned alpha = from[3];
            for (int channel = 0; channel < 3; ++channel)
                to[channel] = static_cast<std::uint8_t>((from[channel] * alpha + 127) / 255);
            to[3] = from[3];
        }
    }
    return texels;
}

Texels Texels::Halved() const
{
    Texels half{std::max(width / 2, 1), std::max(height / 2, 1), {}};
    half.rgba.resize(std::size_t{4} * half.width * half.height);
    const std::size_t right = width > 1 ? 4 : 0;
    const std::size_t up = height > 1 ? std::size_t{4} * width : 0;
    std::uint8_t* to = half.rgba.data();
    for (int y = 0; y < half.height; ++y)
    {
        const std::uint8_t* from = &rgba[2 * y * up];
        for (int x = 0; x < half.width; ++x, from += 2 * right)
            for (int channel = 0; channel < 4; ++channel, ++to)
            {
                const std::uint8_t* texel = from + channel;
                *to = static_cast<std::uint8_t>((texel[0] + texel[right] + texel[up] + texel[up + right] + 2) / 4);
            }
    }
    return half;
}

} // namespace Platform
