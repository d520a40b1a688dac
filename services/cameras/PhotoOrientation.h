#pragma once

#include <string_view>

namespace ZUB
{

// How a photo has to be treated until it is upright: flipped top to bottom, then turned clockwise.
struct PhotoOrientation
{
    bool isFlipped = false;
    int rotation = 0; // 0, 90, 180 or 270 degrees

    friend bool operator==(const PhotoOrientation&, const PhotoOrientation&) = default;
};

// What a JPEG says of itself. Phones store pictures as the sensor lies. Other files, and damaged ones, say nothing.
PhotoOrientation OrientationOf(std::string_view file);

} // namespace ZUB
