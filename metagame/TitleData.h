#pragma once

#include "metagame/ITitleData.h"
#include "metagame/ProgressionData.h"
#include "metagame/RandomAvatars.h"

namespace ZUB
{

class TitleData final : public ITitleData
{
public:
    int AccelerationSecondsPerHC() const override { return _accelerationSecondsPerHC; }
    int MatchmakingWaitTime() const override { return _matchmakingWaitTime; }
    const std::vector<std::string>& AllCards() const override { return _allCards; }

    const std::shared_ptr<const ZUB::ProgressionData>& ProgressionData() const override { return _progressionData; }
    std::optional<PlayerLevelUpRequirement> GetPlayerLevelUpRequirement(int step) const override;
    std::optional<LevelUpInfo> GetLevelUpRequirement(Rarity rarity, int cardLevel) const override;
    int CalculateLevel(float totalXP) const override;
    std::pair<int, int> CalculateDisplayLevelAndXP(int totalXP) const override;
    std::pair<int, float> CalculateDisplayLevelAndXP(float totalXP) const override;

    int MinTrophiesToOnline() const override { return _minTrophiesToOnline; }
    int RemindTutorialTrophies() const override { return _remindTutorialTrophies; }
    const std::string& DiscordUrl() const override { return _discordUrl; }

    OptionalText GetRandomReadyPlayerMeAvatarId() override { return _randomAvatars.GetRandomAvatarId(_random); }
    std::pair<OptionalText, OptionalText> GetRandomBattlerNameAndReadyPlayerMeAvatarId() override
    {
        return _randomAvatars.GetRandomBattlerNameAndAvatarId(_random);
    }

    void LoadTitleData(const std::map<std::string, std::string>& titleData) override;

private:
    const ZUB::ProgressionData& Progression() const;

    Platform::Random _random;
    int _accelerationSecondsPerHC = 0;
    int _matchmakingWaitTime = 0;
    int _minTrophiesToOnline = 0;
    int _remindTutorialTrophies = 200;
    std::string _discordUrl = "https://discord.com";
    std::shared_ptr<const ZUB::ProgressionData> _progressionData;
    ReadyPlayerMeRandomAvatars _randomAvatars;
    std::vector<std::string> _allCards = {"AxeKick",      "EnergyBall", "SpinKick",      "DynamicEntry",
                                          "Flurry",       "LungePunch", "GroundPound",   "PowerSmash",
                                          "BackstepShot", "SpreadShot", "VolleyShot",    "ChargeShot",
                                          "Thrust",       "JumpSlash",  "UppercutSlash", "ShieldBash"};
};

} // namespace ZUB
