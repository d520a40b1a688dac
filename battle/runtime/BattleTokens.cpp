#include "battle/runtime/BattleTokens.h"

#include "simulation/LevelScaling.h"

#include <algorithm>
#include <cstdint>

namespace ZUB
{

int CountBattleTokens(const BattleSettings& settings, const ScoreData& score, int localPlayerIndex)
{
    const auto fullHealth = [&](int player) {
        const auto& battler = settings.battleDefinition.battlers.at(static_cast<std::size_t>(player));
        return LevelScaling::Calculate(settings.battleInitialSettings.Health(), battler.level);
    };
    const auto percent = [](int value, int full) {
        const std::int64_t roundedUp = full > 0 ? (std::int64_t{value} * 100 + full - 1) / full : 0;
        return static_cast<int>(std::clamp<std::int64_t>(roundedUp, 0, 200));
    };
    const int own = fullHealth(localPlayerIndex);
    const int opponents = fullHealth(1 - localPlayerIndex);
    return percent(score.health, own) + percent(score.damage, opponents) + percent(score.overkill, opponents);
}

} // namespace ZUB
