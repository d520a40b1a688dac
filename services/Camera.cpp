#include "services/Camera.h"

#include "platform/pixels/Pixels.h"

#include <algorithm>

namespace ZUB
{

using Platform::Pixels;

int FirstCamera(const std::vector<CameraDevice>& devices)
{
    for (const auto kind : {&CameraDevice::isPicture, &CameraDevice::isFrontFacing})
        if (const auto found = std::ranges::find(devices, true, kind); found != devices.end())
            return static_cast<int>(found - devices.begin());
    return devices.empty() ? -1 : 0;
}

Pixels Upright(const CameraFrame& frame)
{
    const Pixels& from = *frame.pixels;
    const bool isAside = frame.rotation % 180 != 0;
    Pixels photo{
        isAside ? from.height : from.width, isAside ? from.width : from.height,
        std::vector<std::uint8_t>(from.rgba.size())};
    const std::ptrdiff_t right = 4;
    const std::ptrdiff_t down = right * photo.width;
    // Where the frame's first pixel goes in the photo, and the photo's strides for the frame's columns and rows.
    std::ptrdiff_t start = 0;
    std::ptrdiff_t column = right;
    std::ptrdiff_t row = down;
    switch (frame.rotation)
    {
    case 90:
        start = right * (photo.width - 1);
        column = down;
        row = -right;
        break;
    case 180:
        start = right * (photo.width - 1) + down * (photo.height - 1);
        column = -right;
        row = -down;
        break;
    case 270:
        start = down * (photo.height - 1);
        column = -down;
        row = right;
        break;
    default:
        break;
    }
    if (frame.isVerticallyMirrored)
    {
        start += row * (from.height - 1);
        row = -row;
    }
    const std::uint8_t* pixel = from.rgba.data();
    for (int y = 0; y < from.height; y++)
    {
        std::uint8_t* to = photo.rgba.data() + start + row * y;
        for (int x = 0; x < from.width; x++, pixel += 4, to += column)
            std::copy_n(pixel, 4, to);
    }
    return photo;
}

Platform::SharedList<std::byte> EncodePhoto(const CameraFrame& frame)
{
    const std::string png = EncodePng(Upright(frame));
    const auto bytes = std::as_bytes(std::span(png));
    return Platform::MakeSharedList(std::vector<std::byte>(bytes.begin(), bytes.end()));
}

} // namespace ZUB
