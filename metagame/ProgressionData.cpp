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
        const auto xp = static_cast<Number>(step.XP);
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
    return ElementAt(PlayerProgression.LevelUpRequirements, step);
}

std::optional<LevelUpInfo> ProgressionData::GetLevelUpRequirement(Rarity rarity, int cardLevel) const
{
    const auto found = CardProgression.find(rarity);
    return found == CardProgression.end() ? std::nullopt : ElementAt(found->second.LevelUpInfos, cardLevel);
}

std::pair<int, int> ProgressionData::TakeSteps(int totalXP) const
{
    return Take(PlayerProgression.LevelUpRequirements, totalXP);
}

std::pair<int, float> ProgressionData::TakeSteps(float totalXP) const
{
    return Take(PlayerProgression.LevelUpRequirements, totalXP);
}

void Read(Platform::JsonReader& json, PlayerLevelUpRequirement& requirement)
{
    constexpr Platform::Between k_amounts{0, std::numeric_limits<int>::max()};
    ReadField(json, "XP", requirement.XP, k_amounts);
}

void Read(Platform::JsonReader& json, PlayerProgression& progression)
{
    ReadField(json, "LevelOffset", progression.LevelOffset);
    ReadField(json, "LevelUpRequirements", progression.LevelUpRequirements);
}

void Read(Platform::JsonReader& json, LevelUpInfo& info)
{
    ReadField(json, "Amount", info.Amount);
    ReadField(json, "Cost", info.Cost);
    ReadField(json, "XP", info.XP);
}

void Read(Platform::JsonReader& json, CardProgression& progression)
{
    ReadField(json, "LevelOffset", progression.LevelOffset);
    ReadField(json, "LevelUpInfos", progression.LevelUpInfos);
}

void Read(Platform::JsonReader& json, ProgressionData& data)
{
    ReadField(json, "PlayerProgression", data.PlayerProgression);
    ReadField(
        json, "CardProgression", data.CardProgression,
        [](Platform::JsonReader& rarities, std::map<Rarity, CardProgression>& progression) {
            for (const auto& [name, rarity] : k_rarities)
                if (rarities.Has(name))
                    ReadField(rarities, name, progression[rarity]);
        });
}

} // namespace ZUB
