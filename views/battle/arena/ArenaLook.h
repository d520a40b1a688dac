#pragma once

#include <cstdint>
#include <iterator>
#include <optional>

namespace ZUB
{

struct BattleDefinition;

// A variant of an arena: the same place on another day, with its own colours, trees, sky and weather.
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
    "k_moods lists all moods, in the order of the enum.");

// Looks up a mood in a table with one row per mood, in the order of the enum.
template <typename T, std::size_t count>
constexpr const T& RowOf(Mood mood, const T (&table)[count])
{
    static_assert(count == std::size(k_moods), "There is a mood without a row.");
    return table[static_cast<std::size_t>(mood)];
}

// Derived from the battle's random seeds, so that both players see the same mood.
Mood MoodOf(const BattleDefinition& battle);
float SceneryAngleOf(const BattleDefinition& battle); // the scenery's rotation, in degrees

// Chooses the moods of a player's successive battles: never the same one twice in a row.
class ChangingMood
{
public:
    Mood In(const BattleDefinition& battle);

private:
    std::optional<std::uint32_t> _seed; // the last battle's seed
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
    std::optional<Mood> mood; // empty until the mood is known
    float turn = 0;
    bool isDetailed = true; // false if the arena has to be as cheap to draw as possible
};

} // namespace ZUB
