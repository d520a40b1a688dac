#pragma once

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

// As "#ff8800" or, with its alpha, "#ff8800cc".
void Read(JsonReader& json, Color& color);

} // namespace Platform
