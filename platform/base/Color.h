#pragma once

namespace Platform
{

struct Color
{
    float r = 0;
    float g = 0;
    float b = 0;
    float a = 1;

    friend bool operator==(const Color&, const Color&) = default;
};

} // namespace Platform
