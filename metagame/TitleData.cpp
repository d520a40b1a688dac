#include "metagame/TitleData.h"

#include "metagame/BackendTexts.h"

namespace ZUB
{
namespace
{

template <typename Number>
std::pair<int, Number> DisplayLevel(const ProgressionData& progression, Number totalXP)
{
    const auto [steps, xp] = progression.TakeSteps(totalXP);
    return {progression.playerProgression.levelOffset + steps, xp};
}

} // namespace

const ProgressionData& TitleData::Progression() const
{
    static const ZUB::ProgressionData none;
    return _progressionData ? *_progressionData : none;
}

std::optional<PlayerLevelUpRequirement> TitleData::GetPlayerLevelUpRequirement(int step) const
{
    return Progression().GetPlayerLevelUpRequirement(step);
}

std::optional<LevelUpInfo> TitleData::GetLevelUpRequirement(Rarity rarity, int cardLevel) const
{
    return Progression().GetLevelUpRequirement(rarity, cardLevel);
}

int TitleData::CalculateLevel(float totalXP) const { return Progression().TakeSteps(totalXP).first; }

std::pair<int, int> TitleData::CalculateDisplayLevelAndXP(int totalXP) const
{
    return DisplayLevel(Progression(), totalXP);
}

std::pair<int, float> TitleData::CalculateDisplayLevelAndXP(float totalXP) const
{
    return DisplayLevel(Progression(), totalXP);
}

void TitleData::LoadTitleData(const std::map<std::string, std::string>& titleData)
{
    const auto load = [&](const char* key, const auto& read) {
        if (const auto found = titleData.find(key); found != titleData.end())
            read(found->second);
    };
    const auto loadNumber = [&](const char* key, int& number) {
        load(key, [&](const std::string& text) { number = ReadNumber(text); });
    };

    loadNumber("AccelerationSecondsPerHC", _accelerationSecondsPerHC);
    loadNumber("MatchmakingWaitTime", _matchmakingWaitTime);
    loadNumber("MinTrophiesToOnline", _minTrophiesToOnline);
    load("ProgressionData", [&](const std::string& json) {
        auto data = Platform::ReadJson<std::optional<ZUB::ProgressionData>>(json, "ProgressionData");
        _progressionData = data ? std::make_shared<const ZUB::ProgressionData>(std::move(*data)) : nullptr;
    });
    load("ReadyPlayerMeRandomAvatars", [&](const std::string& json) {
        _randomAvatars =
            Platform::ReadJson<std::optional<ReadyPlayerMeRandomAvatars>>(json, "ReadyPlayerMeRandomAvatars")
                .value_or(ReadyPlayerMeRandomAvatars());
    });
    load("DiscordUrl", [&](const std::string& url) { _discordUrl = url; });
    loadNumber("RemindTutorialTrophies", _remindTutorialTrophies);
    load("AllCards", [&](const std::string& json) {
        _allCards = Platform::ReadJson<std::vector<std::string>>(json, "AllCards");
    });
}

} // namespace ZUB
