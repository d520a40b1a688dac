#include "platform/pixels/EdgeSmoother.h"

#include <algorithm>
#include <cmath>

namespace Platform
{
namespace
{

constexpr int k_leastContrast = 20; // of 255, in any colour

constexpr std::uint8_t k_right = 1; // this pixel and its neighbour on that side differ
constexpr std::uint8_t k_next = 2;  // and that in the next row

constexpr int k_block = 16; // pixels of a row that are looked at together

// Drawings are mostly flat: then this is all that is asked of their pixels. The row has one more pixel.
bool IsFlat(const std::uint32_t* row, const std::uint32_t* next)
{
    std::uint32_t difference = 0;
    for (int i = 0; i < k_block; ++i)
        difference |= (row[i] ^ row[i + 1]) | (row[i] ^ next[i]);
    return difference == 0;
}

bool Differ(std::uint32_t a, std::uint32_t b)
{
    if (a == b)
        return false;
    for (int shift = 0; shift < 32; shift += 8)
        if (std::abs(static_cast<int>(a >> shift & 0xFF) - static_cast<int>(b >> shift & 0xFF)) > k_leastContrast)
            return true;
    return false;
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
    std::size_t along;     // to the next pixel
    std::size_t across;    // to the one beyond the edge
    std::uint8_t edge;     // that is followed
    std::uint8_t crossing; // that ends it
    int length;            // of the picture
    const std::uint32_t* pixels;
};

void EdgeSmoother::Smooth(std::span<std::uint32_t> pixels, int width, int height)
{
    FindEdges(pixels, width, height);
    _changes.clear();
    const auto row = static_cast<std::size_t>(width);
    const Direction rows{1, row, k_next, k_right, width, pixels.data()};
    const Direction columns{row, 1, k_right, k_next, height, pixels.data()};
    const auto follow = [this](const Direction& along, std::size_t first, int place) {
        const auto hasEdge = [&](std::size_t pixel) { return (_edges[pixel] & along.edge) != 0; };
        if (!hasEdge(first) || (place > 0 && hasEdge(first - along.along)))
            return; // none begins here
        int length = 1;
        while (place + length < along.length && hasEdge(first + along.along * static_cast<std::size_t>(length)))
            ++length;
        Follow(along, first, place, length);
    };
    for (const std::uint32_t pixel : _atEdges)
    {
        follow(rows, pixel, static_cast<int>(pixel % row));
        follow(columns, pixel, static_cast<int>(pixel / row));
    }
    for (const Change& change : _changes)
        pixels[change.pixel] = Mixed(pixels[change.pixel], change.other, change.share);
}

void EdgeSmoother::FindEdges(std::span<const std::uint32_t> pixels, int width, int height)
{
    _edges.assign(pixels.size(), 0);
    _atEdges.clear();
    for (int y = 0; y < height; ++y)
    {
        const std::size_t first = static_cast<std::size_t>(y) * static_cast<std::size_t>(width);
        const std::uint32_t* const row = pixels.data() + first;
        const std::uint32_t* const next = y + 1 < height ? row + width : row;
        for (int x = 0; x < width; x += k_block)
        {
            if (x + k_block < width && IsFlat(row + x, next + x))
                continue;
            for (int i = x; i < std::min(x + k_block, width); ++i)
            {
                const bool isRight = i + 1 < width && Differ(row[i], row[i + 1]);
                const bool isNext = Differ(row[i], next[i]);
                if (!isRight && !isNext)
                    continue;
                const std::size_t pixel = first + static_cast<std::size_t>(i);
                _edges[pixel] = static_cast<std::uint8_t>((isRight ? k_right : 0) | (isNext ? k_next : 0));
                _atEdges.push_back(static_cast<std::uint32_t>(pixel));
            }
        }
    }
}

// An edge ends where another one crosses it. Beyond that step it goes on a pixel higher or lower, so the line that was
// meant is half a pixel away there; in the middle it lies on the edge. A higher step is a corner, and stays.
void EdgeSmoother::Follow(const Direction& along, std::size_t first, int place, int length)
{
    const auto heightAt = [&](std::size_t pixel) {
        const auto isCrossed = [&](std::size_t at) { return at < _edges.size() && (_edges[at] & along.crossing) != 0; };
        const bool isBefore = isCrossed(pixel);
        const bool isBeyond = isCrossed(pixel + along.across);
        if (isBefore == isBeyond)
            return 0.0F;
        constexpr int k_steepest = 2; // so short are edges at half a right angle
        if (length > k_steepest && isCrossed(isBefore ? pixel - along.across : pixel + 2 * along.across))
            return 0.0F;
        return isBefore ? -0.5F : 0.5F;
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
        constexpr std::uint32_t k_least = 8; // less can't be seen
        if (share >= k_least)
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
