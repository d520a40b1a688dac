#pragma once

#include <cstdint>
#include <optional>
#include <random>

namespace Platform
{

// Random numbers for everything outside the deterministic simulation. The same seed gives the same numbers on every
// machine.
class Random
{
public:
    Random() : Random(s_nextSeed ? (*s_nextSeed)++ : std::random_device{}()) {}
    explicit Random(std::uint64_t seed) : _engine(seed) {}

    // From `least` to `end` - 1, or `least` if the range is empty.
    int Range(int least, int end)
    {
        const auto count = std::int64_t{end} - least;
        return count <= 1 ? least : static_cast<int>(least + static_cast<std::int64_t>(_engine() % count));
    }

    // From now on, generators without an explicit seed get consecutive seeds from this one, for reproducible runs.
    static void FixSeeds(std::uint64_t first) { s_nextSeed = first; }

private:
    static inline std::optional<std::uint64_t> s_nextSeed;

    std::mt19937_64 _engine;
};

} // namespace Platform
