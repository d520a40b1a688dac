#include "platform/pixels/EdgeSmoother.h"

#include <algorithm>
#include <array>
#include <bit>
#include <cmath>
#include <cstring>

namespace Platform
{
namespace
{

constexpr std::uint8_t k_minContrast = 20; // of 255, in any colour channel; smaller differences are no edge

constexpr std::uint8_t k_right = 1; // flag of a pixel: there is an edge to its right neighbour
constexpr std::uint8_t k_next = 2;  // flag of a pixel: there is an edge to its neighbour in the next row

constexpr int k_block = 16; // pixels of a row that are processed together, in loops that compilers can vectorise

// Whether the block has a single colour: the fast path for most blocks. `row` has one more pixel than the block.
bool IsFlat(const std::uint32_t* row, const std::uint32_t* next)
{
    std::uint32_t difference = 0;
    for (int i = 0; i < k_block; ++i)
        difference |= (row[i] ^ row[i + 1]) | (row[i] ^ next[i]);
    return difference == 0;
}

using Flags = std::array<std::uint8_t, k_block>;

// Sets the flag of each pixel that differs from its neighbour.
void Compare(const std::uint32_t* pixels, const std::uint32_t* neighbours, std::uint8_t flag, Flags& flags)
{
    std::array<std::uint8_t, std::size_t{4} * k_block> a;
    std::array<std::uint8_t, std::size_t{4} * k_block> b;
    std::memcpy(a.data(), pixels, a.size());
    std::memcpy(b.data(), neighbours, b.size());
    for (std::size_t i = 0; i < a.size(); ++i)
    {
        const auto contrast = static_cast<std::uint8_t>(std::max(a[i], b[i]) - std::min(a[i], b[i]));
        a[i] = contrast > k_minContrast ? 0xFF : 0;
    }
    const auto differences = std::bit_cast<std::array<std::uint32_t, k_block>>(a);
    for (std::size_t i = 0; i < flags.size(); ++i)
        flags[i] |= differences[i] != 0 ? flag : 0;
}

std::uint32_t Mixed(std::uint32_t pixel, std::uint32_t other, std::uint32_t share)
{
    constexpr std::uint32_t k_odd = 0x00FF00FF; // every second byte
    const auto mix = [share](std::uint32_t a, std::uint32_t b) {
        return (a * (256 - share) + b * share + 0x00800080) >> 8 & k_odd;
    };
    return mix(pixel & k_odd, other & k_odd) | mix(pixel >> 8 & k_odd, other >> 8 & k_odd) << 8;
}

// The part of a pixel that lies between the edge and a line above it, in 256ths. `from` and `to` are the line's heights
// above the edge, at both sides of the pixel; negative ones are below the edge.
std::uint8_t ShareBelow(float from, float to)
{
    if (from <= 0 && to <= 0)
        return 0;
    const float most = std::max(from, to);
    const float area = from >= 0 && to >= 0 ? (from + to) / 2 : most * most / (2 * std::abs(from - to));
    constexpr int k_min = 8; // of 256; less is invisible
    const int share = static_cast<int>(area * 256);
    return static_cast<std::uint8_t>(share < k_min ? 0 : share);
}

} // namespace

// Lets the same code follow edges along rows and along columns.
struct EdgeSmoother::Direction
{
    std::size_t along;     // index step to the next pixel
    std::size_t across;    // index step to the pixel beyond the edge
    std::uint8_t edge;     // flag of the edges to follow
    std::uint8_t crossing; // flag of the crossing edges, at which the followed edges end
    int length;            // size of the picture along the edges, in pixels
    const std::uint32_t* pixels;
};

EdgeSmoother::EdgeSmoother()
{
    for (const int begin : {-1, 0, 1})
        for (const int end : {-1, 0, 1})
            for (int length = 1; length <= k_reach; ++length)
            {
                const float half = static_cast<float>(length) / 2;
                const auto height = [&](int way) {
                    const auto fall = [half](int distance) {
                        return std::max(1 - static_cast<float>(distance) / half, 0.0F) / 2;
                    };
                    return static_cast<float>(begin) * fall(way) + static_cast<float>(end) * fall(length - way);
                };
                for (int i = 0; i < length; ++i)
                    SharesOf(begin, end, length)[i] = {
                        ShareBelow(height(i), height(i + 1)), ShareBelow(-height(i), -height(i + 1))};
            }
}

EdgeSmoother::Shares* EdgeSmoother::SharesOf(int begin, int end, int length)
{
    return _shares.data() + (((begin + 1) * 3 + end + 1) * k_reach + length - 1) * k_reach;
}

void EdgeSmoother::Smooth(std::span<std::uint32_t> pixels, int width, int height)
{
    constexpr int k_threads = 4;
    if (!_jobs)
        _jobs.emplace(k_threads);
    _edges.assign(pixels.size(), 0);
    const int count = static_cast<int>(_bands.size());
    _jobs->ParallelFor(count, [&](int i) {
        FindEdges(
            pixels, width, height, height * i / count, height * (i + 1) / count, _bands[static_cast<std::size_t>(i)]);
    });
    _jobs->ParallelFor(count, [&](int i) { FollowEdges(pixels, width, height, _bands[static_cast<std::size_t>(i)]); });
    for (const Band& band : _bands)
        for (const Change& change : band.changes)
            pixels[change.pixel] = Mixed(pixels[change.pixel], change.other, change.share);
}

void EdgeSmoother::FindEdges(std::span<const std::uint32_t> pixels, int width, int height, int from, int to, Band& band)
{
    band.atEdges.clear();
    for (int y = from; y < to; ++y)
    {
        const std::size_t first = static_cast<std::size_t>(y) * static_cast<std::size_t>(width);
        const std::uint32_t* const row = pixels.data() + first;
        const std::uint32_t* const next = y + 1 < height ? row + width : row;
        for (int x = 0; x < width; x += k_block)
        {
            if (x + k_block < width)
                AddEdges(row + x, next + x, first + static_cast<std::size_t>(x), k_block, band);
            else // at the end of the row, the last pixel is its own neighbour
            {
                std::array<std::uint32_t, k_block + 1> end;
                std::array<std::uint32_t, k_block> beyond;
                end.fill(row[width - 1]);
                beyond.fill(row[width - 1]);
                std::copy(row + x, row + width, end.begin());
                std::copy(next + x, next + width, beyond.begin());
                AddEdges(end.data(), beyond.data(), first + static_cast<std::size_t>(x), width - x, band);
            }
        }
    }
}

void EdgeSmoother::AddEdges(
    const std::uint32_t* row, const std::uint32_t* next, std::size_t first, int count, Band& band)
{
    if (IsFlat(row, next))
        return;
    Flags flags{};
    Compare(row, row + 1, k_right, flags);
    Compare(row, next, k_next, flags);
    for (std::size_t i = 0; i < static_cast<std::size_t>(count); ++i)
        if (flags[i] != 0)
        {
            _edges[first + i] = flags[i];
            band.atEdges.push_back(static_cast<std::uint32_t>(first + i));
        }
}

void EdgeSmoother::FollowEdges(std::span<const std::uint32_t> pixels, int width, int height, Band& band)
{
    band.changes.clear();
    const auto row = static_cast<std::uint32_t>(width);
    const Direction rows{1, row, k_next, k_right, width, pixels.data()};
    const Direction columns{row, 1, k_right, k_next, height, pixels.data()};
    const auto follow = [&](const Direction& along, std::size_t first, int place) {
        const auto hasEdge = [&](std::size_t pixel) { return (_edges[pixel] & along.edge) != 0; };
        if (!hasEdge(first) || (place > 0 && hasEdge(first - along.along)))
            return; // no edge begins here
        int length = 1;
        while (place + length < along.length && hasEdge(first + along.along * static_cast<std::size_t>(length)))
            ++length;
        Follow(along, first, place, length, band.changes);
    };
    for (const std::uint32_t pixel : band.atEdges)
    {
        follow(rows, pixel, static_cast<int>(pixel % row));
        follow(columns, pixel, static_cast<int>(pixel / row));
    }
}

// Where an edge ends, it steps a pixel up or down. So the original line is half a pixel away from the edge at that end,
// and meets it in the middle. A step of more than a pixel is a corner, and stays sharp.
void EdgeSmoother::Follow(
    const Direction& along, std::size_t first, int place, int length, std::vector<Change>& changes)
{
    const auto stepAt = [&](std::size_t pixel) {
        const auto isCrossed = [&](std::size_t at) { return at < _edges.size() && (_edges[at] & along.crossing) != 0; };
        const bool isBefore = isCrossed(pixel);
        const bool isBeyond = isCrossed(pixel + along.across);
        if (isBefore == isBeyond)
            return 0;
        // Edges of up to 2 pixels can be part of a line at about 45 degrees, so a longer step isn't a corner.
        constexpr int k_steepest = 2;
        if (length > k_steepest && isCrossed(isBefore ? pixel - along.across : pixel + 2 * along.across))
            return 0;
        return isBefore ? -1 : 1;
    };
    const std::size_t last = first + along.along * static_cast<std::size_t>(length - 1);
    const int begin = place > 0 ? stepAt(first - along.along) : 0;
    const int end = place + length < along.length ? stepAt(last) : 0;
    if (begin == 0 && end == 0)
        return;

    const int reach = std::min(length, k_reach);
    const int middle = (reach + 1) / 2;
    const Shares* const shares = SharesOf(begin, end, reach);
    const auto mix = [&](int from, int to, std::size_t pixel) {
        for (int i = from; i < to; ++i, pixel += along.along)
        {
            const std::size_t beyond = pixel + along.across;
            if (shares[i].beyond != 0)
                changes.push_back({static_cast<std::uint32_t>(beyond), along.pixels[pixel], shares[i].beyond});
            if (shares[i].before != 0)
                changes.push_back({static_cast<std::uint32_t>(pixel), along.pixels[beyond], shares[i].before});
        }
    };
    mix(0, middle, first);
    mix(middle, reach, last - along.along * static_cast<std::size_t>(reach - middle - 1));
}

} // namespace Platform
