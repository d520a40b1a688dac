#include "platform/robot/Strip.h"

#include "platform/base/Text.h"

#include <algorithm>
#include <array>
#include <stdexcept>

namespace Platform
{
namespace
{

constexpr int k_width = 144; // a thumbnail's width, in pixels
constexpr int k_columns = 10;
constexpr int k_gap = 4;

// A 3x5 pixel font: three bits for each row, from the top.
constexpr std::array<int, 10> k_digits = {075557, 026227, 071747, 071717, 055711,
                                          074717, 074757, 071111, 075757, 075717};

void SetPixel(Pixels& pixels, int x, int y, std::uint8_t brightness)
{
    if (x >= pixels.width || y >= pixels.height)
        return;
    const auto at =
        4 * (static_cast<std::size_t>(y) * static_cast<std::size_t>(pixels.width) + static_cast<std::size_t>(x));
    std::fill_n(pixels.rgba.begin() + static_cast<std::ptrdiff_t>(at), 3, brightness);
    pixels.rgba[at + 3] = 255;
}

// Draws the frame's number in the upper left corner, bright on a dark background.
void Write(Pixels& pixels, int number)
{
    constexpr int k_scale = 2;
    const std::string text = std::to_string(number);
    const int columns = 4 * static_cast<int>(text.size()) + 1;
    for (int y = 0; y < 7 * k_scale; ++y)
        for (int x = 0; x < columns * k_scale; ++x)
        {
            const int column = x / k_scale - 1;
            const int row = y / k_scale - 1;
            bool isSet = false;
            if (column >= 0 && column % 4 < 3 && row >= 0 && row < 5)
            {
                const int digit = k_digits[static_cast<std::size_t>(text[static_cast<std::size_t>(column / 4)] - '0')];
                isSet = (digit >> (3 * (4 - row) + 2 - column % 4)) & 1;
            }
            SetPixel(pixels, x, y, isSet ? 255 : 0);
        }
}

// Downscales with a box filter.
Pixels Shrink(const Pixels& source)
{
    const int width = std::min(k_width, source.width);
    const int height = std::max(1, source.height * width / source.width);
    Pixels small{
        width, height,
        std::vector<std::uint8_t>(4 * static_cast<std::size_t>(width) * static_cast<std::size_t>(height))};
    std::size_t next = 0;
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x)
        {
            const int top = y * source.height / height;
            const int bottom = (y + 1) * source.height / height;
            const int left = x * source.width / width;
            const int right = (x + 1) * source.width / width;
            std::array<int, 3> sum{};
            for (int row = top; row < bottom; ++row)
                for (int column = left; column < right; ++column)
                    for (std::size_t i = 0; i < 3; ++i)
                        sum[i] += source.rgba
                                      [4 * (static_cast<std::size_t>(row) * static_cast<std::size_t>(source.width) +
                                            static_cast<std::size_t>(column)) +
                                       i];
            const int count = (bottom - top) * (right - left);
            for (const int colour : sum)
                small.rgba[next++] = static_cast<std::uint8_t>(colour / count);
            small.rgba[next++] = 255;
        }
    return small;
}

} // namespace

StripOptions ParseStrip(const std::string& text)
{
    StripOptions options{text};
    const std::size_t comma = text.rfind(',');
    if (comma != std::string::npos)
    {
        const std::size_t dash = text.find('-', comma);
        const auto first = ParseInt(text.substr(comma + 1, dash - comma - 1));
        const auto last = dash == std::string::npos ? std::nullopt : ParseInt(text.substr(dash + 1));
        if (!first || !last || *first < 0 || *last < *first || *last - *first >= 1000)
            throw std::invalid_argument(
                Format("expected a file, or up to 1000 frames of it such as strip.png,900-960, not \"{0}\"", text));
        options = {text.substr(0, comma), *first, *last, 1};
    }
    if (options.file.empty())
        throw std::invalid_argument("the file's name is missing");
    return options;
}

void Strip::Add(const Pixels& picture, int number)
{
    _pictures.push_back(Shrink(picture));
    Write(_pictures.back(), number);
}

Pixels Strip::Sheet() const
{
    if (_pictures.empty())
        return {1, 1, {0, 0, 0, 255}};
    const int count = static_cast<int>(_pictures.size());
    const int columns = std::min(count, k_columns);
    const int rows = (count + columns - 1) / columns;
    const Pixels& first = _pictures.front();
    Pixels sheet{columns * (first.width + k_gap) - k_gap, rows * (first.height + k_gap) - k_gap, {}};
    sheet.rgba.resize(4 * static_cast<std::size_t>(sheet.width) * static_cast<std::size_t>(sheet.height));
    for (int i = 0; i < count; ++i)
    {
        const Pixels& picture = _pictures[static_cast<std::size_t>(i)];
        const int left = i % columns * (first.width + k_gap);
        const int top = i / columns * (first.height + k_gap);
        for (int y = 0; y < std::min(picture.height, first.height); ++y)
        {
            const auto from = picture.rgba.begin() + std::ptrdiff_t{4} * y * picture.width;
            const auto to = sheet.rgba.begin() + std::ptrdiff_t{4} * ((top + y) * sheet.width + left);
            std::copy_n(from, 4 * std::min(picture.width, first.width), to);
        }
    }
    return sheet;
}

} // namespace Platform
