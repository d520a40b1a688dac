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

// Smooths the steps of edges that were drawn with one sample a pixel. From how a row of steps goes on, it guesses the
// line that was meant, and mixes both sides where that line cuts a pixel. Colours are multiplied by alpha.
class EdgeSmoother
{
public:
    // What lies farther away, in pixels, changes nothing.
    static constexpr int k_reach = 48;

    EdgeSmoother();
    void Smooth(std::span<std::uint32_t> pixels, int width, int height);

private:
    struct Change
    {
        std::uint32_t pixel;
        std::uint32_t other; // what is mixed in
        std::uint32_t share; // of 256
    };
    struct Shares // that a pixel before an edge and the one beyond it take from each other, of 256
    {
        std::uint8_t beyond;
        std::uint8_t before;
    };
    // Rows that one thread works on.
    struct Band
    {
        std::vector<std::uint32_t> atEdges; // the pixels that have any
        std::vector<Change> changes;
    };
    struct Direction;

    void FindEdges(std::span<const std::uint32_t> pixels, int width, int height, int from, int to, Band& band);
    void AddEdges(const std::uint32_t* row, const std::uint32_t* next, std::size_t first, int count, Band& band);
    void FollowEdges(std::span<const std::uint32_t> pixels, int width, int height, Band& band);
    void Follow(const Direction& along, std::size_t first, int place, int length, std::vector<Change>& changes);
    // For each pixel of an edge of that length, by how it steps at its ends: up, down or not.
    Shares* SharesOf(int begin, int end, int length);

    std::array<Shares, std::size_t{9} * k_reach * k_reach> _shares{};
    std::vector<std::uint8_t> _edges; // a pixel's, to the next one in its row and in its column
    std::array<Band, 8> _bands;
    std::optional<Jobs> _jobs; // most machines have a graphics card that does all this
};

} // namespace Platform
