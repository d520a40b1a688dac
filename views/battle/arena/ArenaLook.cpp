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

Mood ChangingMood::In(const BattleDefinition& battle)
{
    const std::uint32_t seed = SeedOf(battle);
    if (_seed == seed)
        return _mood;
    const Mood own = MoodOf(battle);
    const bool isSame = _seed && own == _mood;
    _mood = isSame ? k_moods[(static_cast<std::size_t>(own) + 1) % std::size(k_moods)] : own;
    _seed = seed;
    return _mood;
}

float SceneryAngleOf(const BattleDefinition& battle)
{
    constexpr int k_turns = 30;
    return 360.0F / k_turns * static_cast<float>(SeedOf(battle) / std::size(k_moods) % k_turns);
}

} // namespace ZUB
