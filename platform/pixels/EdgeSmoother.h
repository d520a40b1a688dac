#pragma once

#include "platform/base/Jobs.h"

#include <array>
#include <cstddef>
#include <cstdint>
#include <optional>
#include <span>
#include <vector>

namespace Platform
{

// Morphological anti-aliasing (MLAA) on the processor, for pictures drawn with one sample per pixel. From the steps of
// an edge it estimates the original line, and blends both sides where that line crosses a pixel. Colours have
// premultiplied alpha.
class EdgeSmoother
{
public:
    // Pixels that are farther away than this don't affect the result.
    static constexpr int k_reach = 48;

    EdgeSmoother();
    void Smooth(std::span<std::uint32_t> pixels, int width, int height);

private:
    struct Change
    {
        std::uint32_t pixel; // index of the pixel that changes
        std::uint32_t other; // colour that is blended in
        std::uint32_t share; // share of `other` in the result, in 256ths
    };
    struct Shares // how much of the other side's colour is blended into the pixels beside an edge, in 256ths
    {
        std::uint8_t beyond;
        std::uint8_t before;
    };
    // Rows that one thread works on.
    struct Band
    {
        std::vector<std::uint32_t> atEdges; // the pixels next to edges
        std::vector<Change> changes;
    };
    struct Direction;

    void FindEdges(std::span<const std::uint32_t> pixels, int width, int height, int from, int to, Band& band);
    void AddEdges(const std::uint32_t* row, const std::uint32_t* next, std::size_t first, int count, Band& band);
    void FollowEdges(std::span<const std::uint32_t> pixels, int width, int height, Band& band);
    void Follow(const Direction& along, std::size_t first, int place, int length, std::vector<Change>& changes);
    // The shares for each pixel along an edge. `begin` and `end` say to which side the edge steps at its ends: -1, 1,
    // or 0 for neither.
    Shares* SharesOf(int begin, int end, int length);

    std::array<Shares, std::size_t{9} * k_reach * k_reach> _shares{};
    std::vector<std::uint8_t> _edges; // flags per pixel: k_right, k_next
    std::array<Band, 8> _bands;
    std::optional<Jobs> _jobs; // created on first use: most machines have a graphics card, and don't need this
};

} // namespace Platform
