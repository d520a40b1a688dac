#include "platform/pixels/EdgeSmoother.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstring>

namespace Platform
{
namespace
{

constexpr int k_leastContrast = 20; // of 255, in any colour

constexpr std::uint8_t k_right = 1; // this pixel and its neighbour on that side differ
constexpr std::uint8_t k_next = 2;  // and that in the next row

// Whether each pixel differs from its neighbour. Simple enough for a compiler to do many at a time.
void Compare(const std::uint8_t* pixels, const std::uint8_t* others, int count, std::uint8_t flag, std::uint8_t* edges)
{
    constexpr int k_some = 64;
    std::array<std::uint32_t, k_some> differences{}; // a byte for each colour
    auto* const bytes = reinterpret_cast<std::uint8_t*>(differences.data());
    for (int first = 0; first < count; first += k_some)
    {
        const int some = std::min(k_some, count - first);
        for (int i = 0; i < 4 * some; ++i)
        {
            const std::uint8_t a = pixels[4 * first + i];
            const std::uint8_t b = others[4 * first + i];
            bytes[i] = std::max(a, b) - std::min(a, b) > k_leastContrast ? 1 : 0;
        }
        for (int i = 0; i < some; ++i)
            edges[first + i] |= differences[static_cast<std::size_t>(i)] != 0 ? flag : 0;
    }
}

std::uint32_t Mixed(std::uint32_t pixel, std::uint32_t other, std::uint32_t share)
{
    constexpr std::uint32_t k_odd = 0x00FF00FF; // every second byte
    const auto mix = [share](std::uint32_t a, std::uint32_t b) {
        return (a * (256 - share) + b * share + 0x00800080) >> 8 & k_odd;
    };
    return mix(pixel & k_odd, other & k_odd) | mix(pixel >> 8 & k_odd, other >> 8 & k_odd) << 8;
}

} // namespace

// Edges are followed along rows and along columns alike.
struct EdgeSmoother::Direction
{
    std::size_t along;        // to the next pixel
    std::size_t across;       // to the one beyond the edge
    std::uint8_t edge;        // that is followed
    std::uint8_t crossing;    // that ends it
    int length;               // of the picture
    const std::uint32_t* pixels;
};

void EdgeSmoother::Smooth(std::span<std::uint32_t> pixels, int width, int height)
{
    FindEdges(pixels, width, height);
    _changes.clear();
    const auto row = static_cast<std::size_t>(width);
    const Direction rows{1, row, k_next, k_right, width, pixels.data()};
    const Direction columns{row, 1, k_right, k_next, height, pixels.data()};
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x)
        {
            const std::size_t i = row * static_cast<std::size_t>(y) + static_cast<std::size_t>(x);
            if (x + 8 <= width)
            {
                std::uint64_t eight = 0;
                std::memcpy(&eight, &_edges[i], sizeof eight);
                if (eight == 0)
                {
                    x += 7;
                    continue;
                }
            }
            const auto follow = [&](const Direction& along, int place) {
                if ((_edges[i] & along.edge) == 0 || (place > 0 && (_edges[i - along.along] & along.edge) != 0))
                    return; // none begins here
                int length = 1;
                while (place + length < along.length &&
                       (_edges[i + along.along * static_cast<std::size_t>(length)] & along.edge) != 0)
                    ++length;
                Follow(along, i, place, length);
            };
            follow(rows, x);
            follow(columns, y);
        }
    for (const Change& change : _changes)
        pixels[change.pixel] = Mixed(pixels[change.pixel], change.other, change.share);
}

void EdgeSmoother::FindEdges(std::span<const std::uint32_t> pixels, int width, int height)
{
    _edges.assign(pixels.size(), 0);
    const auto* const bytes = reinterpret_cast<const std::uint8_t*>(pixels.data());
    for (int y = 0; y < height; ++y)
    {
        const std::size_t first = static_cast<std::size_t>(y) * static_cast<std::size_t>(width);
        Compare(bytes + 4 * first, bytes + 4 * first + 4, width - 1, k_right, &_edges[first]);
        if (y + 1 < height)
            Compare(
                bytes + 4 * first, bytes + 4 * (first + static_cast<std::size_t>(width)), width, k_next,
                &_edges[first]);
    }
}

// An edge ends where another one crosses it. Beyond, it goes on a pixel higher or lower, so the line that was meant is
// half a pixel away there; in the middle it lies on the edge.
void EdgeSmoother::Follow(const Direction& along, std::size_t first, int place, int length)
{
    const auto heightAt = [&](std::size_t pixel) {
        const bool isBefore = (_edges[pixel] & along.crossing) != 0;
        const bool isBeyond = (_edges[pixel + along.across] & along.crossing) != 0;
        return isBefore == isBeyond ? 0.0F : isBefore ? -0.5F : 0.5F;
    };
    const std::size_t last = first + along.along * static_cast<std::size_t>(length - 1);
    const float begin = place > 0 ? heightAt(first - along.along) : 0;
    const float end = place + length < along.length ? heightAt(last) : 0;
    const float half = static_cast<float>(std::min(length, k_reach)) / 2;
    const int steps = static_cast<int>(std::ceil(half));
    const auto height = [&](float way) {
        return begin * std::max(1 - way / half, 0.0F) +
               end * std::max(1 - (static_cast<float>(length) - way) / half, 0.0F);
    };
    for (int i = 0; i < length; ++i)
    {
        if (i >= steps && i < length - steps)
            i = length - steps;
        if (begin == 0 && i < length - steps)
            continue;
        Add(along, first + along.along * static_cast<std::size_t>(i), height(static_cast<float>(i)),
            height(static_cast<float>(i + 1)));
    }
}

// The line goes from one height to the other on its way past a pixel and the one beyond the edge.
void EdgeSmoother::Add(const Direction& along, std::size_t pixel, float from, float to)
{
    const std::size_t beyond = pixel + along.across;
    const auto add = [&](std::size_t changed, std::size_t other, float area) {
        const auto share = static_cast<std::uint32_t>(area * 256);
        if (share > 0)
            _changes.push_back({static_cast<std::uint32_t>(changed), along.pixels[other], share});
    };
    const auto below = [](float a, float b) { // the area on one side
        if (a <= 0 && b <= 0)
            return 0.0F;
        return a >= 0 && b >= 0 ? (a + b) / 2 : std::max(a, b) * std::max(a, b) / (2 * std::abs(a - b));
    };
    add(beyond, pixel, below(from, to));
    add(pixel, beyond, below(-from, -to));
}

} // namespace Platform
