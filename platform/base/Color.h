#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>

namespace Platform
{

class JsonReader;

struct Color
{
    float r = 0;
    float g = 0;
    float b = 0;
    float a = 1;

    friend bool operator==(const Color&, const Color&) = default;
};

// Reads "#ff8800" or, with alpha, "#ff8800cc".
void Read(JsonReader& json, Color& color);

// 8 bits per channel, as in pixels and vertices.
struct ColorBytes
{
    std::uint8_t r = 255;
    std::uint8_t g = 255;
    std::uint8_t b = 255;
    std::uint8_t a = 255;

    ColorBytes() = default;
    ColorBytes(std::uint8_t red, std::uint8_t green, std::uint8_t blue, std::uint8_t alpha)
        : r(red), g(green), b(blue), a(alpha)
    {}
    ColorBytes(const Color& color) : r(Byte(color.r)), g(Byte(color.g)), b(Byte(color.b)), a(Byte(color.a)) {}

    friend bool operator==(const ColorBytes&, const ColorBytes&) = default;

private:
    static std::uint8_t Byte(float value)
    {
        return static_cast<std::uint8_t>(std::lround(std::clamp(value, 0.0F, 1.0F) * 255));
    }
};

} // namespace Platform
