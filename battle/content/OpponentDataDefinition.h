#pragma once

#include "battle/content/BattleDefinition.h"
#include "battle/content/ContentData.h"

#include <optional>
#include <string>
#include <utility>
#include <vector>

namespace Platform
{
class Random;
}

namespace ZUB
{

// Generates AI opponents. A missing name or avatar URL is replaced by a random one.
struct OpponentDataDefinition : ContentData
{
    using Battler = std::pair<BattlerDefinition, BattlerViewDefinition>;

    std::vector<std::string> basicStateSets; // content ids; a test opponent uses the first
    std::vector<std::string> cards;

    // Creates an opponent as strong as a player with this many trophies.
    Battler CreateBattler(
        int trophies, const std::string& battlerName, std::optional<std::string> readyPlayerMeUrl,
        Platform::Random& random) const;

    Battler CreateTestBattler(
        int level, int trophies, const std::string& battlerName, std::optional<std::string> readyPlayerMeUrl,
        Platform::Random& random) const;

    void Read(Platform::JsonReader& json, const ContentLinks& content) override;
};

} // namespace ZUB
