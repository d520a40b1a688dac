#pragma once

#include "platform/base/JsonReader.h"
#include "platform/base/Text.h"
#include "simulation/Float2.h"

#include <algorithm>
#include <functional>
#include <vector>

namespace ZUB
{

// Valid ranges that many records share.
constexpr Platform::Between k_ticks{0, 3600}; // up to a minute
constexpr Platform::Between k_duration{1, 3600};
constexpr Platform::Between k_distance{0.0F, 20.0F};
constexpr Platform::Between k_speed{0.0F, 1.0F}; // arena units per tick
constexpr Platform::Between k_levels{0, 100};
constexpr Platform::Between k_frames{0, 1000000}; // frame numbers of a battle, and its length in frames

inline void Read(Platform::JsonReader& json, Float2& vector) { json.Tuple(vector.x, vector.y); }

// Whether each entry comes at a later tick than the one before.
template <typename Entry>
bool IsInOrder(const std::vector<Entry>& entries, int Entry::* tick)
{
    return std::ranges::adjacent_find(entries, std::ranges::greater_equal(), tick) == entries.end();
}

// Fails if the first tick is later than the second, even if one of them is a default.
inline void
ExpectOrder(const Platform::JsonReader& json, const char* first, int firstTick, const char* second, int secondTick)
{
    if (firstTick > secondTick)
        json.Fail(Platform::Format("{0} ({1}) is later than {2} ({3})", first, firstTick, second, secondTick));
}

} // namespace ZUB
