#include "views/battle/arena/ArenaLook.h"

#include "battle/content/BattleDefinition.h"

#include <iterator>

namespace ZUB
{
namespace
{

std::uint32_t SeedOf(const BattleDefinition& battle)
{
    std::uint32_t seed = 0;
    for (const BattlerDefinition& battler : battle.battlers)
        seed += battler.randomSeed;
    return seed;
}

} // namespace

Mood MoodOf(const BattleDefinition& battle) { return k_moods[SeedOf(battle) % std::size(k_moods)]; }

float TurnOf(const BattleDefinition& battle)
{
    constexpr int k_turns = 30;
    return 360.0F / k_turns * static_cast<float>(SeedOf(battle) / std::size(k_moods) % k_turns);
}

} // namespace ZUB
