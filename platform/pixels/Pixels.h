#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace Platform
{

// An image in memory: rows from the top, four bytes a pixel (red, green, blue, alpha), not premultiplied.
struct Pixels
{
    int width = 0;
    int height = 0;
    std::vector<std::uint8_t> rgba;

    friend bool operator==(const Pixels&, const Pixels&) = default;
};

// PNG and JPEG. Throws std::runtime_error that names the source when the bytes are damaged or the image is too large.
// May run on any thread.
Pixels DecodeImage(std::string_view bytes, std::string_view source, int longestSide = 8192);
std::string EncodePng(const Pixels& pixels);

} // namespace Platform
