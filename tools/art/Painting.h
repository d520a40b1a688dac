#pragma once

#include "platform/base/Color.h"
#include "platform/pixels/Pixels.h"
#include "tools/art/Shape.h"

namespace Art
{

// A picture that shapes are printed on, one over the other.
class Painting
{
public:
    // Width and height are in pixels; the scale is in pixels per unit of the shapes.
    Painting(int width, int height, float scale = 1)
        : _width(width), _height(height), _scale(scale), _colors(static_cast<std::size_t>(width * height), {0, 0, 0, 0})
    {}

    void Fill(const Platform::Color& color) { _colors.assign(_colors.size(), color); }
    void Print(const Shape& shape, const Platform::Color& color);
    // Adds an outline, and a second tone on the side away from the light, which comes from the upper left.
    void Print(
        const Shape& shape, const Platform::Color& color, const Platform::Color& shade, const Platform::Color& line,
        float lineWidth, float shadeWidth);

    // Prints a picture of the same size.
    void Print(const Platform::Pixels& picture);

    Platform::Pixels Finish() const;

private:
    int _width;
    int _height;
    float _scale;
    std::vector<Platform::Color> _colors;
};

} // namespace Art
