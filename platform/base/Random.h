#pragma once

#include <cstdint>
#include <random>

namespace Platform
{

// Chance for all that both players needn't agree on. The same seed gives the same numbers on every machine.
class Random
{
public:
    Random() : Random(std::random_device{}()) {}
    explicit Random(std::uint64_t seed) : _engine(seed) {}

    // From least up to, and without, the end; least itself when nothing lies between them.
    int Range(int least, int end)
    {
        const auto count = std::int64_t{end} - least;
        return count <= 1 ? least : static_cast<int>(least + static_cast<std::int64_t>(_engine() % count));
    }

private:
    std::mt19937_64 _engine;
};

} // namespace Platform
