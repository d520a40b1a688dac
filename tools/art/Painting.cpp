#include "tools/art/Painting.h"

#include <algorithm>
#include <cmath>

namespace Art
{

using namespace Platform;

namespace
{

void Cover(Color& below, const Color& color, float cover)
{
    if (cover <= 0)
        return;
    const float alpha = cover + below.a * (1 - cover);
    const auto mix = [&](float over, float under) { return (over * cover + under * below.a * (1 - cover)) / alpha; };
    below = {mix(color.r, below.r), mix(color.g, below.g), mix(color.b, below.b), alpha};
}

} // namespace

void Painting::Print(const Shape& shape, const Color& color)
{
    for (int y = 0; y < _height; ++y)
        for (int x = 0; x < _width; ++x)
        {
            const Vector2 point{static_cast<float>(x) + 0.5F, static_cast<float>(y) + 0.5F};
            const float distance = shape(point / _scale) * _scale;
            Cover(
                _colors[static_cast<std::size_t>(y * _width + x)], color,
                std::clamp(0.5F - distance, 0.0F, 1.0F) * color.a);
        }
}

void Painting::Print(const Pixels& picture)
{
    const std::uint8_t* pixel = picture.rgba.data();
    for (int y = _height - 1; y >= 0; --y)
        for (int x = 0; x < _width; ++x, pixel += 4)
        {
            const auto part = [&](int i) { return static_cast<float>(pixel[i]) / 255; };
            Cover(_colors[static_cast<std::size_t>(y * _width + x)], {part(0), part(1), part(2), 1}, part(3));
        }
}

void Painting::Print(
    const Shape& shape, const Color& color, const Color& shade, const Color& line, float lineWidth, float shadeWidth)
{
    Print(Grown(shape, lineWidth), line);
    Print(shape, shade);
    Print(Intersection(shape, Moved(shape, {-0.6F * shadeWidth, 0.8F * shadeWidth})), color);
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
