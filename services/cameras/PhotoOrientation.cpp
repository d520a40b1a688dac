#include "services/cameras/PhotoOrientation.h"

#include <array>
#include <cstddef>
#include <cstdint>

namespace ZUB
{
namespace
{

// Reads a number of `size` bytes; 0 if it isn't fully inside the file.
std::uint32_t Number(std::string_view bytes, std::size_t at, std::size_t size, bool isBigEndian = true)
{
    if (at > bytes.size() || bytes.size() - at < size)
        return 0;
    std::uint32_t number = 0;
    for (std::size_t i = 0; i < size; i++)
        number = number << 8 | static_cast<std::uint8_t>(bytes[at + (isBigEndian ? i : size - 1 - i)]);
    return number;
}

// The orientation in an Exif block: a TIFF file whose first directory has entries of 12 bytes.
std::uint32_t OrientationIn(std::string_view tiff)
{
    constexpr std::uint32_t k_orientation = 0x0112;
    const bool isBigEndian = tiff.starts_with("MM");
    const auto number = [&](std::size_t at, std::size_t size) { return Number(tiff, at, size, isBigEndian); };
    const std::size_t directory = number(4, 4);
    const std::size_t count = number(directory, 2);
    for (std::size_t i = 0; i < count; i++)
        if (const std::size_t entry = directory + 2 + 12 * i; number(entry, 2) == k_orientation)
            return number(entry + 8, 2);
    return 0;
}

} // namespace

PhotoOrientation OrientationOf(std::string_view file)
{
    constexpr std::string_view k_exif("Exif\0\0", 6);
    constexpr std::uint32_t k_jpeg = 0xFFD8;
    constexpr std::uint32_t k_application = 0xFFE1;
    constexpr std::uint32_t k_pixels = 0xFFDA;
    // Indexed by the Exif orientation, from 1 to 8.
    constexpr std::array<PhotoOrientation, 9> k_orientations{
        {{}, {}, {true, 180}, {false, 180}, {true, 0}, {true, 90}, {false, 90}, {true, 270}, {false, 270}}};

    if (Number(file, 0, 2) != k_jpeg)
        return {};
    // Each segment starts with a marker and a length, which includes the length field itself.
    for (std::size_t at = 2; Number(file, at, 2) > 0xFF00 && Number(file, at, 2) != k_pixels;)
    {
        const std::size_t length = Number(file, at + 2, 2);
        const std::string_view content = file.substr(at + 2).substr(0, length);
        if (Number(file, at, 2) == k_application && content.substr(content.size() < 2 ? 0 : 2).starts_with(k_exif))
        {
            const std::uint32_t number = OrientationIn(content.substr(2 + k_exif.size()));
            return number < k_orientations.size() ? k_orientations[number] : PhotoOrientation();
        }
        at += 2 + length;
    }
    return {};
}

} // namespace ZUB
