#pragma once

#include "platform/scene/Geometry.h"

#include <cstddef>
#include <cstdint>
#include <span>
#include <vector>

namespace Platform
{

// What a picture is drawn of, in that order, so that the next one can keep what hasn't changed.
struct PicturePart
{
    Rect area; // in pixels; may be too large
    std::uint64_t look = 0;

    friend bool operator==(const PicturePart&, const PicturePart&) = default;
};

Rect Around(const Rect& a, const Rect& b);
bool Overlap(const Rect& a, const Rect& b);
Rect Common(const Rect& a, const Rect& b); // has no extent when they don't meet

// A number for how something looks: equal bytes have equal numbers.
std::uint64_t LookOf(std::span<const std::byte> bytes, std::uint64_t former = 0);
template <typename T>
std::uint64_t LookOf(const T& value, std::uint64_t former)
{
    static_assert(std::has_unique_object_representations_v<T> || std::is_floating_point_v<T>, "gaps hold anything");
    return LookOf(std::as_bytes(std::span(&value, 1)), former);
}

// The few areas, of whole pixels, outside of which both pictures are the same.
std::vector<Rect> ChangedAreas(std::span<const PicturePart> former, std::span<const PicturePart> parts, Vector2 size);

} // namespace Platform
