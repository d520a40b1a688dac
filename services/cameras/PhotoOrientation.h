#pragma once

#include <string_view>

namespace ZUB
{

// The transform that makes a photo upright: flip it vertically, then rotate it clockwise.
struct PhotoOrientation
{
    bool isFlipped = false;
    int rotation = 0; // 0, 90, 180 or 270 degrees

    friend bool operator==(const PhotoOrientation&, const PhotoOrientation&) = default;
};

// Reads a JPEG's Exif orientation, because phones store photos unrotated. Other and damaged files count as upright.
PhotoOrientation OrientationOf(std::string_view file);

} // namespace ZUB
