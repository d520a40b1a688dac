#include "platform/pictures/PictureParts.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <cstring>

namespace Platform
{
namespace
{

constexpr std::size_t k_maxAreas = 3; // each is redrawn separately
constexpr std::size_t k_reach = 64;   // how many of the former frame's parts are searched for a match

float Extent(const Rect& rect) { return rect.Width() * rect.Height(); }

// The number of pixels that are redrawn needlessly if the two areas are merged.
float Waste(const Rect& a, const Rect& b) { return Extent(Union(a, b)) - Extent(a) - Extent(b); }

struct Areas
{
    void Add(const Rect& area)
    {
        const Rect pixels{
            {std::max(std::floor(area.min.x) - 1, 0.0F), std::max(std::floor(area.min.y) - 1, 0.0F)},
            {std::min(std::ceil(area.max.x) + 1, size.x), std::min(std::ceil(area.max.y) + 1, size.y)}};
        if (pixels.Width() <= 0 || pixels.Height() <= 0)
            return;
        areas.push_back(pixels);
        while (MergeCheapest())
            continue;
    }

    bool MergeCheapest()
    {
        std::size_t first = 0;
        std::size_t second = 0;
        float least = areas.size() > k_maxAreas ? INFINITY : 1;
        for (std::size_t i = 0; i < areas.size(); ++i)
            for (std::size_t j = i + 1; j < areas.size(); ++j)
                if (const float waste = Waste(areas[i], areas[j]); waste < least)
                {
                    least = waste;
                    first = i;
                    second = j;
                }
        if (second == 0)
            return false;
        areas[first] = Union(areas[first], areas[second]);
        areas.erase(areas.begin() + static_cast<std::ptrdiff_t>(second));
        return true;
    }

    Vector2 size;
    std::vector<Rect> areas;
};

} // namespace

Rect Union(const Rect& a, const Rect& b)
{
    return {
        {std::min(a.min.x, b.min.x), std::min(a.min.y, b.min.y)},
        {std::max(a.max.x, b.max.x), std::max(a.max.y, b.max.y)}};
}

bool Overlap(const Rect& a, const Rect& b)
{
    return a.min.x < b.max.x && b.min.x < a.max.x && a.min.y < b.max.y && b.min.y < a.max.y;
}

Rect Intersection(const Rect& a, const Rect& b)
{
    const Vector2 least{std::max(a.min.x, b.min.x), std::max(a.min.y, b.min.y)};
    return {least, {std::max(std::min(a.max.x, b.max.x), least.x), std::max(std::min(a.max.y, b.max.y), least.y)}};
}

std::uint64_t HashOf(std::span<const std::byte> bytes, std::uint64_t former)
{
    constexpr std::uint64_t k_factor = 0x9E3779B97F4A7C15;
    constexpr std::uint64_t k_other = 0xC2B2AE3D27D4EB4F;
    // Two independent hashes, which the processor can compute in parallel.
    std::uint64_t one = (former ^ bytes.size()) * k_factor;
    std::uint64_t other = ~one;
    const auto take = [](std::uint64_t& look, std::uint64_t next) {
        look = std::rotl(look ^ std::rotl(next * k_factor, 31) * k_other, 27) * 5 + k_factor;
    };
    std::uint64_t words[2];
    for (; bytes.size() >= sizeof(words); bytes = bytes.subspan(sizeof(words)))
    {
        std::memcpy(words, bytes.data(), sizeof(words));
        take(one, words[0]);
        take(other, words[1]);
    }
    std::fill(std::begin(words), std::end(words), 0);
    if (!bytes.empty())
        std::memcpy(words, bytes.data(), bytes.size());
    take(one, words[0]);
    take(other, words[1]);
    take(one, other);
    return one ^ one >> 32;
}

std::vector<Rect> ChangedAreas(std::span<const PicturePart> former, std::span<const PicturePart> parts, Vector2 size)
{
    // Parts that both frames have, in the same order, haven't changed.
    Areas changed{size, {}};
    for (const PicturePart& part : parts)
    {
        const auto near = former.first(std::min(former.size(), k_reach));
        const auto found = std::ranges::find(near, part);
        if (found == near.end())
        {
            changed.Add(part.area);
            continue;
        }
        const auto gone = static_cast<std::size_t>(found - near.begin());
        for (const PicturePart& other : former.first(gone))
            changed.Add(other.area);
        former = former.subspan(gone + 1);
    }
    for (const PicturePart& other : former)
        changed.Add(other.area);
    return std::move(changed.areas);
}

} // namespace Platform
