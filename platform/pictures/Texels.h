#pragma once

#include <cstdint>
#include <vector>

namespace Platform
{

struct Pixels;

// An image as textures store it: rows from the bottom, and premultiplied alpha, so that filtering leaves no dark rim
// next to transparent pixels.
struct Texels
{
    int width = 0;
    int height = 0;
    std::vector<std::uint8_t> rgba;

    static Texels Of(const Pixels& pixels);

    // The next mip level: half as wide and high.
    Texels Halved() const;
};

} // namespace Platform
