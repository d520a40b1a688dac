#pragma once

#include <cstdint>
#include <optional>
#include <random>

namespace Platform
{

// Chance for all that both players needn't agree on. The same seed gives the same numbers on every machine.
class Random
{
public:
    Random() : Random(s_nextSeed ? (*s_nextSeed)++ : std::random_device{}()) {}
    explicit Random(std::uint64_t seed) : _engine(seed) {}

    // From least up to, and without, the end; least itself when nothing lies between them.
    int Range(int least, int end)
    {
        const auto count = std::int64_t{end} - least;
        return count <= 1 ? least : static_cast<int>(least + static_cast<std::int64_t>(_engine() % count));
    }

    // From now on, all that aren't given a seed follow from this one: for a program whose runs must be alike.
    static void FixSeeds(std::uint64_t first) { s_nextSeed = first; }

private:
    static inline std::optional<std::uint64_t> s_nextSeed;

    std::mt19937_64 _engine;
};

} // namespace Platform
