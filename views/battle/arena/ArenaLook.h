#pragma once

#include <cstdint>
#include <iterator>
#include <optional>

namespace ZUB
{

struct BattleDefinition;

// The same place, on another day: with its own colours, trees, sky and weather.
enum class Mood : std::uint8_t
{
    Evening,
    Morning,
    Night,
    Noon,
    Spring,
    Rain,
    Winter
};
inline constexpr Mood k_moods[]{Mood::Evening, Mood::Morning, Mood::Night, Mood::Noon,
                                Mood::Spring,  Mood::Rain,    Mood::Winter};
static_assert(
    static_cast<std::size_t>(k_moods[std::size(k_moods) - 1]) + 1 == std::size(k_moods),
    "All of them, in their order.");

// A mood's row in a table that has one for each, in their order.
template <typename T, std::size_t count>
constexpr const T& RowOf(Mood mood, const T (&table)[count])
{
    static_assert(count == std::size(k_moods), "There is a mood without a row.");
    return table[static_cast<std::size_t>(mood)];
}

// From the battle's seeds, so that both players get the same.
Mood MoodOf(const BattleDefinition& battle);
float SceneryAngleOf(const BattleDefinition& battle); // the scenery's rotation, in degrees

// Chooses the moods of a player's successive battles: never the same one twice in a row.
class ChangingMood
{
public:
    Mood In(const BattleDefinition& battle);

private:
    std::optional<std::uint32_t> _seed; // of the last battle
    Mood _mood = Mood::Evening;
};

// Where a fight takes place.
struct ArenaLook
{
    enum class Place : std::uint8_t
    {
        Forest,
        Hall
    };
    Place place = Place::Forest;
    std::optional<Mood> mood; // none while it isn't known yet
    float turn = 0;
    bool isDetailed = true; // otherwise it's as cheap to draw as possible
};

} // namespace ZUB
