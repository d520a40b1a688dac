#pragma once

#include "platform/base/JsonReader.h"

#include <map>
#include <optional>
#include <utility>
#include <vector>

namespace ZUB
{

enum class Rarity
{
    Common,
    Rare,
    Epic,
};
constexpr Platform::EnumName<Rarity> k_rarities[] = {
    {"Common", Rarity::Common}, {"Rare", Rarity::Rare}, {"Epic", Rarity::Epic}};

struct PlayerLevelUpRequirement
{
    int xp = 0;
};

struct PlayerProgression
{
    int levelOffset = 0; // the level that a new player sees
    std::vector<PlayerLevelUpRequirement> levelUpRequirements;
};

// One upgrade of a card.
struct LevelUpInfo
{
    int amount = 0; // copies of the card that the upgrade uses up
    int cost = 0;   // soft currency
    int xp = 0;     // XP that the player gets
};

struct CardProgression
{
    int levelOffset = 0; // added to a card's level when it is shown to players
    std::vector<LevelUpInfo> levelUpInfos;
};

// The level tables of players and cards.
struct ProgressionData
{
    ZUB::PlayerProgression playerProgression;
    std::map<Rarity, ZUB::CardProgression> cardProgression;

    // nullopt at the highest level.
    std::optional<PlayerLevelUpRequirement> GetPlayerLevelUpRequirement(int step) const;
    std::optional<LevelUpInfo> GetLevelUpRequirement(Rarity rarity, int cardLevel) const;

    // How many levels a player has gained with this total XP, and the XP left over towards the next one. Animations use
    // the float version.
    std::pair<int, int> TakeSteps(int totalXP) const;
    std::pair<int, float> TakeSteps(float totalXP) const;
};

void Read(Platform::JsonReader& json, ProgressionData& data);

} // namespace ZUB
