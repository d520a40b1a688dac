#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

namespace ZUB
{

enum class Rarity;
struct LevelUpInfo;
struct PlayerLevelUpRequirement;
struct ProgressionData;

// Settings that all players share, apart from the catalogue. They only change when the player is loaded, so the getters
// return plain values instead of a SharedValue.
class IObservableTitleData
{
public:
    virtual ~IObservableTitleData() = default;

    virtual int AccelerationSecondsPerHC() const = 0; // training time that one unit of hard currency saves
    virtual int MatchmakingWaitTime() const = 0;
    virtual const std::vector<std::string>& AllCards() const = 0; // in the order in which screens list them

    // Null when there are no level tables. The functions below then return nullopt or 0.
    virtual const std::shared_ptr<const ProgressionData>& ProgressionData() const = 0;
    virtual std::optional<PlayerLevelUpRequirement> GetPlayerLevelUpRequirement(int step) const = 0;
    virtual std::optional<LevelUpInfo> GetLevelUpRequirement(Rarity rarity, int cardLevel) const = 0;
    virtual int CalculateLevel(float totalXP) const = 0;
    // The level as players see it, and the XP gathered since that level was reached.
    virtual std::pair<int, int> CalculateDisplayLevelAndXP(int totalXP) const = 0;
    virtual std::pair<int, float> CalculateDisplayLevelAndXP(float totalXP) const = 0;
};

// Adds what only the app's logic needs, not its screens.
class ITitleData : public IObservableTitleData
{
public:
    using OptionalText = std::optional<std::string>;

    virtual int MinTrophiesToOnline() const = 0;    // from this many trophies on, random battles are online
    virtual int RemindTutorialTrophies() const = 0; // at this many trophies, the tutorial is offered again
    virtual const std::string& DiscordUrl() const = 0;

    virtual OptionalText GetRandomReadyPlayerMeAvatarId() = 0;
    virtual std::pair<OptionalText, OptionalText> GetRandomBattlerNameAndReadyPlayerMeAvatarId() = 0;

    // Settings whose keys are absent stay unchanged.
    virtual void LoadTitleData(const std::map<std::string, std::string>& titleData) = 0;
};

} // namespace ZUB
