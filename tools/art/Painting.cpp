#include "tools/art/Painting.h"

#include <algorithm>
#include <cmath>

namespace Art
{

using namespace Platform;

void Painting::Print(const Shape& shape, const Color& color)
{
    for (int y = 0; y < _height; ++y)
        for (int x = 0; x < _width; ++x)
        {
            const Vector2 point{static_cast<float>(x) + 0.5F, static_cast<float>(y) + 0.5F};
            const float distance = shape(point / _scale) * _scale;
            const float cover = std::clamp(0.5F - distance, 0.0F, 1.0F) * color.a;
            if (cover <= 0)
                continue;
            Color& below = _colors[static_cast<std::size_t>(y * _width + x)];
            const float alpha = cover + below.a * (1 - cover);
            const auto mix = [&](float over, float under) {
                return (over * cover + under * below.a * (1 - cover)) / alpha;
            };
            below = {mix(color.r, below.r), mix(color.g, below.g), mix(color.b, below.b), alpha};
        }
}

void Painting::Print(
    const Shape& shape, const Color& color, const Color& shade, const Color& line, float lineWidth, float shadeWidth)
{
    Print(Grown(shape, lineWidth), line);
    Print(shape, shade);
    Print(Shared(shape, Moved(shape, {-0.6F * shadeWidth, 0.8F * shadeWidth})), color);
}

Pixels Painting::Finish() const
{
    Pixels pixels{_width, _height, {}};
    pixels.rgba.reserve(4 * _colors.size());
    for (int y = _height - 1; y >= 0; --y)
        for (int x = 0; x < _width; ++x)
        {
            const Color& color = _colors[static_cast<std::size_t>(y * _width + x)];
            for (const float part : {color.r, color.g, color.b, color.a})
                pixels.rgba.push_back(static_cast<std::uint8_t>(std::lround(std::clamp(part, 0.0F, 1.0F) * 255)));
        }
    return pixels;
}

} // namespace Art
