#include "metagame/ProgressionData.h"

#include "metagame/BackendJson.h"

namespace ZUB
{
namespace
{

template <typename T>
std::optional<T> ElementAt(const std::vector<T>& list, int index)
{
    if (index < 0 || std::cmp_greater_equal(index, list.size()))
        return std::nullopt;
    return list[static_cast<std::size_t>(index)];
}

template <typename Number>
std::pair<int, Number> Take(const std::vector<PlayerLevelUpRequirement>& steps, Number total)
{
    int taken = 0;
    for (const auto& step : steps)
    {
        const auto xp = static_cast<Number>(step.xp);
        if (total < xp)
            break;
        total -= xp;
        ++taken;
    }
    return {taken, total};
}

} // namespace

std::optional<PlayerLevelUpRequirement> ProgressionData::GetPlayerLevelUpRequirement(int step) const
{
    return ElementAt(playerProgression.levelUpRequirements, step);
}

std::optional<LevelUpInfo> ProgressionData::GetLevelUpRequirement(Rarity rarity, int cardLevel) const
{
    const auto found = cardProgression.find(rarity);
    return found == cardProgression.end() ? std::nullopt : ElementAt(found->second.levelUpInfos, cardLevel);
}

std::pair<int, int> ProgressionData::TakeSteps(int totalXP) const
{
    return Take(playerProgression.levelUpRequirements, totalXP);
}

std::pair<int, float> ProgressionData::TakeSteps(float totalXP) const
{
    return Take(playerProgression.levelUpRequirements, totalXP);
}

void Read(Platform::JsonReader& json, PlayerLevelUpRequirement& requirement)
{
    constexpr Platform::Between k_amounts{0, std::numeric_limits<int>::max()};
    ReadField(json, "XP", requirement.xp, k_amounts);
}

void Read(Platform::JsonReader& json, PlayerProgression& progression)
{
    ReadField(json, "LevelOffset", progression.levelOffset);
    ReadField(json, "LevelUpRequirements", progression.levelUpRequirements);
}

void Read(Platform::JsonReader& json, LevelUpInfo& info)
{
    ReadField(json, "Amount", info.amount);
    ReadField(json, "Cost", info.cost);
    ReadField(json, "XP", info.xp);
}

void Read(Platform::JsonReader& json, CardProgression& progression)
{
    ReadField(json, "LevelOffset", progression.levelOffset);
    ReadField(json, "LevelUpInfos", progression.levelUpInfos);
}

void Read(Platform::JsonReader& json, ProgressionData& data)
{
    ReadField(json, "PlayerProgression", data.playerProgression);
    ReadField(
        json, "CardProgression", data.cardProgression,
        [](Platform::JsonReader& rarities, std::map<Rarity, CardProgression>& progression) {
            for (const auto& [name, rarity] : k_rarities)
                if (rarities.Has(name))
                    ReadField(rarities, name, progression[rarity]);
        });
}

} // namespace ZUB
