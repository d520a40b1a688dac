#pragma once

#include <cstdint>

namespace ZUB
{

struct BattleDefinition;

// The same place, at another time of the day.
enum class Mood : std::uint8_t
{
    Evening,
    Morning,
    Night,
    Noon
};

// Equal for both players, another one in the next battle.
Mood MoodOf(const BattleDefinition& battle);

// Where a fight takes place.
struct ArenaLook
{
    enum class Place : std::uint8_t
    {
        Forest,
        Hall
    };
    Place place = Place::Forest;
    Mood mood = Mood::Evening;
    bool isDetailed = true; // else it costs as little as can be
};

} // namespace ZUB
