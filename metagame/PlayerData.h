#pragma once

#include "metagame/IPlayerData.h"
#include "platform/frame/FrameLoop.h"
#include "propagator/ModelBase.h"

namespace ZUB
{

class PlayerData final : public Propagator::ModelBase, public IPlayerData, public IObservablePlayerData
{
public:
    using Dependencies = Platform::Inject<Propagator::NodeGraph, Propagator::PriorityInterval, Platform::FrameLoop>;
    PlayerData(
        Propagator::NodeGraph& nodeGraph, Propagator::PriorityInterval priorityInterval, Platform::FrameLoop& frameLoop)
        : ModelBase(nodeGraph, priorityInterval), _frameLoop(frameLoop)
    {}

    bool GetIsDebug() const override { return _isDebug.Get(); }
    bool GetTutorialComplete() const override { return _tutorialComplete; }
    const std::string& GetDisplayName() const override { return _displayName.Get(); }
    int GetXP() const override { return _xp.Get(); }
    int GetTrophies() const override { return _trophies.Get(); }
    int GetSoftCurrency() const override { return _softCurrency.Get(); }
    int GetHardCurrency() const override { return _hardCurrency.Get(); }
    const std::optional<std::string>& GetReadyPlayerMeUrl() const override { return _readyPlayerMeUrl.Get(); }
    const std::optional<std::string>& GetBasicStateSet() const override { return _basicStateSet.Get(); }
    const Platform::SharedList<std::string>& GetDeck() const override { return _deck.Get(); }
    DateTime GetDailyTrainingFullRechargeTime() const override { return _dailyTrainingFullRechargeTime.Get(); }
    int GetDailyTrainingProgress() const override { return _dailyTrainingProgress.Get(); }
    DateTime GetLastDailyGiftClaimTime() const override { return _lastDailyGiftClaimTime.Get(); }
    bool GetDiscordCampaignClaimed() const override { return _discordCampaignClaimed.Get(); }

    void LoadIsDebug(bool isDebug) override { _isDebug.Set(isDebug); }
    void LoadTutorialComplete(bool isComplete) override { _tutorialComplete = isComplete; }
    void LoadDisplayName(std::string name) override { _displayName.Set(std::move(name)); }
    void LoadVirtualCurrencies(int hardCurrency, int softCurrency) override;
    void LoadBattlerViewData(std::optional<std::string> readyPlayerMeUrl) override;
    void LoadBattlerLoadout(std::optional<std::string> basicStateSet, std::vector<std::string> deckCards) override;

    void UpdateSeasonPerformance(int wins, int draws, int losses) override;
    void UpdateSoftCurrency(int balance) override { _softCurrency.Set(balance); }
    void UpdateHardCurrency(int balance) override { _hardCurrency.Set(balance); }
    void UpdateXP(int xp) override { _xp.Set(xp); }
    void UpdateTrophies(int trophies) override { _trophies.Set(trophies); }
    void UpdateAdsCooldown(const std::optional<std::string>& lastWatchedAdTime, int adsWatched) override;
    void UpdateDailyTrainingProgress(const std::optional<std::string>& fullRechargeTime, int progress) override;
    void UpdateDailyTrainingProgress(int progress) override { _dailyTrainingProgress.Set(progress); }
    void UpdateLastDailyGiftClaimTime(const std::optional<std::string>& claimTime) override;
    void UpdateDiscordCampaignClaimed(bool isClaimed) override { _discordCampaignClaimed.Set(isClaimed); }

    const SharedValue<bool>& IsDebug() const override { return _isDebug.Value(); }
    const SharedValue<std::string>& DisplayName() const override { return _displayName.Value(); }
    const SharedValue<int>& XP() const override { return _xp.Value(); }
    const SharedValue<int>& Trophies() const override { return _trophies.Value(); }
    const SharedValue<int>& SoftCurrency() const override { return _softCurrency.Value(); }
    const SharedValue<int>& HardCurrency() const override { return _hardCurrency.Value(); }
    const SharedValue<std::optional<std::string>>& ReadyPlayerMeUrl() const override
    {
        return _readyPlayerMeUrl.Value();
    }
    const SharedValue<std::optional<std::string>>& BasicStateSet() const override { return _basicStateSet.Value(); }
    const SharedValue<Platform::SharedList<std::string>>& Deck() const override { return _deck.Value(); }
    const SharedValue<int>& SeasonWins() const override { return _seasonWins.Value(); }
    const SharedValue<int>& SeasonDraws() const override { return _seasonDraws.Value(); }
    const SharedValue<int>& SeasonLosses() const override { return _seasonLosses.Value(); }
    const SharedValue<int>& AdsPerDayLimit() const override { return _adsPerDayLimit.Value(); }
    const SharedValue<DateTime>& LastWatchedAdTime() const override { return _lastWatchedAdTime.Value(); }
    const SharedValue<int>& AdsWatchedInSamePeriod() const override { return _adsWatchedInSamePeriod.Value(); }
    const SharedValue<DateTime>& DailyTrainingFullRechargeTime() const override
    {
        return _dailyTrainingFullRechargeTime.Value();
    }
    const SharedValue<int>& DailyTrainingProgress() const override { return _dailyTrainingProgress.Value(); }
    const SharedValue<DateTime>& LastDailyGiftClaimTime() const override { return _lastDailyGiftClaimTime.Value(); }
    const SharedValue<bool>& DiscordCampaignClaimed() const override { return _discordCampaignClaimed.Value(); }

private:
    static constexpr int k_adsPerDayLimitFallback = 3;

    Platform::FrameLoop& _frameLoop;
    bool _tutorialComplete = false;
    Field<std::string> _displayName{*this};
    Field<int> _xp{*this};
    Field<int> _trophies{*this};
    Field<int> _softCurrency{*this};
    Field<int> _hardCurrency{*this};
    Field<std::optional<std::string>> _readyPlayerMeUrl{*this};
    Field<std::optional<std::string>> _basicStateSet{*this, "DefaultSet"};
    Field<Platform::SharedList<std::string>> _deck{*this, Platform::MakeSharedList<std::string>({})};
    Field<bool> _isDebug{*this};
    Field<int> _seasonWins{*this};
    Field<int> _seasonDraws{*this};
    Field<int> _seasonLosses{*this};
    Field<int> _adsPerDayLimit{*this, k_adsPerDayLimitFallback};
    Field<DateTime> _lastWatchedAdTime{*this, _frameLoop.UtcNow()};
    Field<int> _adsWatchedInSamePeriod{*this};
    Field<DateTime> _dailyTrainingFullRechargeTime{*this, _frameLoop.UtcNow()};
    Field<int> _dailyTrainingProgress{*this};
    Field<DateTime> _lastDailyGiftClaimTime{*this};
    Field<bool> _discordCampaignClaimed{*this};
};

} // namespace ZUB
