#include "metagame/ProgressionData.h"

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

constexpr Platform::Between k_amounts{0, std::numeric_limits<int>::max()};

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
    json.Field("XP", requirement.XP, k_amounts);
    json.IgnoreOtherFields();
}

void Read(Platform::JsonReader& json, PlayerProgression& progression)
{
    json.Field("LevelOffset", progression.LevelOffset);
    json.Field("LevelUpRequirements", progression.LevelUpRequirements);
    json.IgnoreOtherFields();
}

void Read(Platform::JsonReader& json, LevelUpInfo& info)
{
    json.Field("Amount", info.Amount);
    json.Field("Cost", info.Cost);
    json.Field("XP", info.XP);
    json.IgnoreOtherFields();
}

void Read(Platform::JsonReader& json, CardProgression& progression)
{
    json.Field("LevelOffset", progression.LevelOffset);
    json.Field("LevelUpInfos", progression.LevelUpInfos);
    json.IgnoreOtherFields();
}

void Read(Platform::JsonReader& json, ProgressionData& data)
{
    json.Field("PlayerProgression", data.PlayerProgression);
    json.Field("CardProgression", data.CardProgression, [](Platform::JsonReader& rarities, auto& progression) {
        for (const auto& [name, rarity] : k_rarities)
            if (rarities.Has(name))
                rarities.Field(name, progression[rarity]);
    });
    json.IgnoreOtherFields();
}

} // namespace ZUB
