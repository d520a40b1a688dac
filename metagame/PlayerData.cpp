#include "metagame/PlayerData.h"

namespace ZUB
{

void PlayerData::LoadVirtualCurrencies(int hardCurrency, int softCurrency)
{
    _hardCurrency.Set(hardCurrency);
    _softCurrency.Set(softCurrency);
}

void PlayerData::LoadBattlerViewData(std::optional<std::string> readyPlayerMeUrl)
{
    _readyPlayerMeUrl.Set(std::move(readyPlayerMeUrl));
}

void PlayerData::LoadBattlerLoadout(std::optional<std::string> basicStateSet, std::vector<std::string> deckCards)
{
    _basicStateSet.Set(std::move(basicStateSet));
    _deck.Set(Platform::MakeSharedList(std::move(deckCards)));
}

void PlayerData::UpdateSeasonPerformance(int wins, int draws, int losses)
{
    _seasonWins.Set(wins);
    _seasonDraws.Set(draws);
    _seasonLosses.Set(losses);
}

void PlayerData::UpdateAdsCooldown(const std::optional<std::string>& lastWatchedAdTime, int adsWatched)
{
    _lastWatchedAdTime.Set(lastWatchedAdTime ? ReadDate(*lastWatchedAdTime) : _frameLoop.UtcNow());
    _adsWatchedInSamePeriod.Set(lastWatchedAdTime ? adsWatched : 0);
}

void PlayerData::UpdateDailyTrainingProgress(const std::optional<std::string>& fullRechargeTime, int progress)
{
    _dailyTrainingProgress.Set(progress);
    _dailyTrainingFullRechargeTime.Set(fullRechargeTime ? ReadDate(*fullRechargeTime) : _frameLoop.UtcNow());
}

void PlayerData::UpdateLastDailyGiftClaimTime(const std::optional<std::string>& claimTime)
{
    _lastDailyGiftClaimTime.Set(claimTime ? ReadDate(*claimTime) : DateTime());
}

} // namespace ZUB
