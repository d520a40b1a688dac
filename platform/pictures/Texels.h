#pragma once

#include <cstdint>
#include <vector>

namespace Platform
{

struct Pixels;

// An image as textures store it: rows from the bottom, colours multiplied by alpha, so that what is transparent leaves
// no rim when colours are blended.
struct Texels
{
    int width = 0;
    int height = 0;
    std::vector<std::uint8_t> rgba;

    static Texels Of(const Pixels& pixels);

    // Half as wide and high, for images that are drawn smaller than they are.
    Texels Halved() const;
};

} // namespace Platform
