#pragma once

#include "metagame/BackendTexts.h"
#include "platform/reactive/SharedList.h"
#include "propagator/SharedValue.h"

#include <algorithm>
#include <chrono>
#include <string>
#include <vector>

namespace ZUB
{

// The player's profile, as navigation nodes and the backend client read and change it.
class IPlayerData
{
public:
    virtual ~IPlayerData() = default;

    virtual bool GetIsDebug() const = 0;
    virtual bool GetTutorialComplete() const = 0;
    virtual const std::string& GetDisplayName() const = 0;
    virtual int GetXP() const = 0;
    virtual int GetTrophies() const = 0;
    virtual int GetSoftCurrency() const = 0;
    virtual int GetHardCurrency() const = 0;
    virtual const std::optional<std::string>& GetReadyPlayerMeUrl() const = 0;
    virtual const std::optional<std::string>& GetBasicStateSet() const = 0;
    virtual const Platform::SharedList<std::string>& GetDeck() const = 0;
    virtual DateTime GetDailyTrainingFullRechargeTime() const = 0;
    virtual int GetDailyTrainingProgress() const = 0;
    virtual DateTime GetLastDailyGiftClaimTime() const = 0;
    virtual bool GetDiscordCampaignClaimed() const = 0;

    virtual void LoadIsDebug(bool isDebug) = 0;
    virtual void LoadTutorialComplete(bool isComplete) = 0;
    virtual void LoadDisplayName(std::string name) = 0;
    virtual void LoadVirtualCurrencies(int hardCurrency, int softCurrency) = 0;
    virtual void LoadBattlerViewData(std::optional<std::string> readyPlayerMeUrl) = 0;
    virtual void LoadBattlerLoadout(std::optional<std::string> basicStateSet, std::vector<std::string> deckCards) = 0;

    virtual void UpdateSeasonPerformance(int wins, int draws, int losses) = 0;
    virtual void UpdateSoftCurrency(int balance) = 0;
    virtual void UpdateHardCurrency(int balance) = 0;
    virtual void UpdateXP(int xp) = 0;
    virtual void UpdateTrophies(int trophies) = 0;
    // Dates are in the backend's format. A missing lastWatchedAdTime or fullRechargeTime means now, a missing claimTime
    // means never.
    virtual void UpdateAdsCooldown(const std::optional<std::string>& lastWatchedAdTime, int adsWatched) = 0;
    virtual void UpdateDailyTrainingProgress(const std::optional<std::string>& fullRechargeTime, int progress) = 0;
    virtual void UpdateLastDailyGiftClaimTime(const std::optional<std::string>& claimTime) = 0;
    virtual void UpdateDailyTrainingProgress(int progress) = 0;
    virtual void UpdateDiscordCampaignClaimed(bool isClaimed) = 0;
};

// The player's profile, as screens read it.
class IObservablePlayerData
{
public:
    virtual ~IObservablePlayerData() = default;

    virtual const SharedValue<bool>& IsDebug() const = 0; // whether the player may open the debug menu
    virtual const SharedValue<std::string>& DisplayName() const = 0;
    virtual const SharedValue<int>& XP() const = 0;
    virtual const SharedValue<int>& Trophies() const = 0;
    virtual const SharedValue<int>& SoftCurrency() const = 0;
    virtual const SharedValue<int>& HardCurrency() const = 0;
    virtual const SharedValue<std::optional<std::string>>& ReadyPlayerMeUrl() const = 0; // the avatar's model
    virtual const SharedValue<std::optional<std::string>>& BasicStateSet() const = 0;    // the move set's item id
    virtual const SharedValue<Platform::SharedList<std::string>>& Deck() const = 0;      // "" is an empty slot
    virtual const SharedValue<int>& SeasonWins() const = 0;
    virtual const SharedValue<int>& SeasonDraws() const = 0;
    virtual const SharedValue<int>& SeasonLosses() const = 0;
    virtual const SharedValue<int>& AdsPerDayLimit() const = 0;
    virtual const SharedValue<DateTime>& LastWatchedAdTime() const = 0;
    virtual const SharedValue<int>& AdsWatchedInSamePeriod() const = 0; // ads watched on the day of LastWatchedAdTime
    virtual const SharedValue<DateTime>& DailyTrainingFullRechargeTime() const = 0;
    virtual const SharedValue<int>& DailyTrainingProgress() const = 0;
    virtual const SharedValue<DateTime>& LastDailyGiftClaimTime() const = 0;
    virtual const SharedValue<bool>& DiscordCampaignClaimed() const = 0;
};

// How many more ads the player may watch today (UTC). Ads that were watched on an earlier day don't count.
inline int RemainingAds(int perDay, int watched, DateTime lastWatched, DateTime now)
{
    const auto dayOf = [](DateTime time) { return std::chrono::floor<std::chrono::days>(time); };
    return dayOf(lastWatched) == dayOf(now) ? std::max(perDay - watched, 0) : perDay;
}

} // namespace ZUB
