#pragma once

#include "platform/scene/Geometry.h"

#include <cstddef>
#include <cstdint>
#include <span>
#include <vector>

namespace Platform
{

// An element of a frame. Frames are compared as lists of these, in drawing order, to redraw only what has changed.
struct PicturePart
{
    Rect area;              // in pixels; may be larger than what is drawn
    std::uint64_t look = 0; // hash of what is drawn

    friend bool operator==(const PicturePart&, const PicturePart&) = default;
};

Rect Union(const Rect& a, const Rect& b);
bool Overlap(const Rect& a, const Rect& b);
Rect Intersection(const Rect& a, const Rect& b); // empty if they don't overlap

// A hash of the bytes. Pass the former result to combine several values.
std::uint64_t HashOf(std::span<const std::byte> bytes, std::uint64_t former = 0);
template <typename T>
std::uint64_t HashOf(const T& value, std::uint64_t former)
{
    static_assert(std::has_unique_object_representations_v<T> || std::is_floating_point_v<T>, "gaps hold anything");
    return HashOf(std::as_bytes(std::span(&value, 1)), former);
}

// The dirty rectangles: a few areas, in whole pixels, outside of which both frames are the same.
std::vector<Rect> ChangedAreas(std::span<const PicturePart> former, std::span<const PicturePart> parts, Vector2 size);

} // namespace Platform
