#include "views/variables/PlayerGroups.h"

#include "battle/runtime/FriendlyMatchModel.h"
#include "framework/screens/TimeProvider.h"
#include "metagame/IFriendsSystem.h"
#include "metagame/IPlayerData.h"
#include "metagame/ITitleData.h"
#include "metagame/OnlineStatusProvider.h"
#include "metagame/ProgressionData.h"
#include "views/variables/ModelValues.h"
#include "views/variables/ViewContexts.h"

namespace ZUB
{
namespace
{

using Platform::TimeSpan;
using Propagator::NodeGroupComposer;
using TitleData = std::shared_ptr<IObservableTitleData>;
using Player = std::shared_ptr<IObservablePlayerData>;

struct LevelAndXP
{
    SharedValue<int> displayLevel;
    SharedValue<int> xp; // gained since the level began
    SharedValue<int> maxXP;
};

// Cache key, so that all variables about the player's level share the same nodes of the reactive graph.
struct LevelInput
{
    TitleData titleData;
    Player player;
    std::shared_ptr<CurrenciesAnimationData> animation; // may be null

    friend auto operator<=>(const LevelInput&, const LevelInput&) = default;
};

LevelAndXP ProcessLevelAndXP(NodeGroupComposer& composer, const LevelInput& input)
{
    const auto displayLevel = composer.ReactiveProperty<int>();
    const auto xp = composer.ReactiveProperty<int>();
    const auto maxXP = composer.ReactiveProperty<int>();
    composer.SmartFunctionNode([=](auto& subscriptions) {
        int total = GetValue(subscriptions, input.player->XP());
        if (input.animation)
            total -= GetValue(subscriptions, input.animation->pendingXP);
        const int level = input.titleData->CalculateLevel(static_cast<float>(total));
        const auto [shownLevel, rest] = input.titleData->CalculateDisplayLevelAndXP(total);
        const auto requirement = input.titleData->GetPlayerLevelUpRequirement(level);
        displayLevel->SetValue(shownLevel);
        xp->SetValue(rest);
        maxXP->SetValue(requirement ? requirement->xp : 0);
    });
    LevelAndXP values{composer.Convert(displayLevel)};
    values.xp = composer.Parallel().Convert(xp);
    values.maxXP = composer.Parallel().Convert(maxXP);
    return values;
}

using LevelValue = SharedValue<int> LevelAndXP::*;

SharedValue<int>
GetLevelValue(NodeGroupComposer& composer, const DataScope& context, LevelValue value, bool withoutPending)
{
    static Propagator::NodeGroupCache<LevelInput, LevelAndXP> s_levelAndXPCache(ProcessLevelAndXP);
    const auto animation = withoutPending ? context->TryResolve<CurrenciesAnimationData>() : nullptr;
    return ComposeFor<int>(
        composer,
        [=](NodeGroupComposer& child, const TitleData& titleData, const Player& player) {
            return s_levelAndXPCache.Execute(child, {titleData, player, animation}).*value;
        },
        GetObservableModel<IObservableTitleData>(context, composer),
        GetObservableModel<IObservablePlayerData>(context, composer));
}

std::shared_ptr<Platform::IBindingVariable> TryGetLevelVariable(std::string_view key, bool withoutPending)
{
    const auto follow = [=](LevelValue value) {
        return Variable<int>([=](NodeGroupComposer& composer, const DataScope& context) {
            return GetLevelValue(composer, context, value, withoutPending);
        });
    };
    if (key == "displayLevel")
        return follow(&LevelAndXP::displayLevel);
    if (key == "xp")
        return follow(&LevelAndXP::xp);
    if (key == "maxXP")
        return follow(&LevelAndXP::maxXP);
    if (key == "xpFactor")
        return Variable<float>([=](NodeGroupComposer& composer, const DataScope& context) {
            const auto xp = GetLevelValue(composer, context, &LevelAndXP::xp, withoutPending);
            const auto maxXP = GetLevelValue(composer, context, &LevelAndXP::maxXP, withoutPending);
            return Compute<float>(composer, [=](auto& subscriptions) -> std::optional<float> {
                const int most = GetValue(subscriptions, maxXP);
                const int now = GetValue(subscriptions, xp);
                return most > 0 ? static_cast<float>(now) / static_cast<float>(most) : 0;
            });
        });
    return nullptr;
}

struct Ads
{
    SharedValue<int> remaining; // number of ads left today; a day starts at midnight UTC
    SharedValue<TimeSpan> timeUntilReset;
};

using AdsInput = std::pair<Player, std::shared_ptr<IObservableTimeProvider>>;

Ads ProcessAds(NodeGroupComposer& composer, const AdsInput& input)
{
    const auto remaining = composer.ReactiveProperty<int>();
    const auto timeUntilReset = composer.ReactiveProperty<TimeSpan>();
    composer.SmartFunctionNode([=, player = input.first, time = input.second](auto& subscriptions) {
        const int limit = GetValue(subscriptions, player->AdsPerDayLimit());
        const DateTime now = GetValue(subscriptions, time->CurrentDateTime());
        const DateTime lastTime = GetValue(subscriptions, player->LastWatchedAdTime());
        const auto lastDay = std::chrono::floor<std::chrono::days>(lastTime);
        const bool isToday = lastDay == std::chrono::floor<std::chrono::days>(now);
        const int watched = GetValue(subscriptions, player->AdsWatchedInSamePeriod());
        remaining->SetValue(RemainingAds(limit, watched, lastTime, now));
        timeUntilReset->SetValue(
            isToday ? std::chrono::ceil<std::chrono::seconds>(lastDay + std::chrono::days(1) - now) : TimeSpan());
    });
    Ads values{composer.Convert(remaining)};
    values.timeUntilReset = composer.Parallel().Convert(timeUntilReset);
    return values;
}

template <typename T>
SharedValue<T> GetAds(NodeGroupComposer& composer, const DataScope& context, SharedValue<T> Ads::* value)
{
    static Propagator::NodeGroupCache<AdsInput, Ads> s_adsCache(ProcessAds);
    return ComposeFor<T>(
        composer,
        [=](NodeGroupComposer& child, const auto& player, const auto& time) {
            return s_adsCache.Execute(child, {player, time}).*value;
        },
        GetObservableModel<IObservablePlayerData>(context, composer),
        GetObservableModel<IObservableTimeProvider>(context, composer));
}

SharedValue<bool> GetIsChallenged(NodeGroupComposer& composer, const DataScope& context)
{
    const auto friendId = Propagator::SelectFromNotNullToValue(
        GetObservableModel<IFriendlyMatchModel>(context, composer), composer,
        [](const auto& match) { return match->GetFriendId(); });
    const auto friends = GetObservableModel<IObservableFriendsSystem>(context, composer);
    return Compute<bool>(composer, [=](auto& subscriptions) -> std::optional<bool> {
        const std::string id = GetValue(subscriptions, friendId);
        const auto system = GetValue(subscriptions, friends);
        if (id.empty() || !system)
            return {};
        return IsChallenging(GetValue(subscriptions, system->FriendStatuses(), id));
    });
}

} // namespace

std::shared_ptr<Platform::IBindingVariable> PlayerDataGroup::TryGetValueInternal(std::string_view key)
{
    if (key == "name")
        return FollowModel(&IObservablePlayerData::DisplayName);
    if (key == "trophies")
        return FollowModel(&IObservablePlayerData::Trophies);
    if (key == "hc")
        return FollowModel(&IObservablePlayerData::HardCurrency);
    if (key == "sc")
        return FollowModel(&IObservablePlayerData::SoftCurrency);
    if (key == "remainingAds")
        return Variable<int>([](NodeGroupComposer& composer, const DataScope& context) {
            return GetAds(composer, context, &Ads::remaining);
        });
    if (key == "hasAds")
        return Variable<bool>([](NodeGroupComposer& composer, const DataScope& context) {
            return Propagator::Convert(
                GetAds(composer, context, &Ads::remaining), [](int remaining) { return remaining > 0; });
        });
    if (key == "timeUntilAdsReset")
        return Variable<TimeSpan>([](NodeGroupComposer& composer, const DataScope& context) {
            return GetAds(composer, context, &Ads::timeUntilReset);
        });
    return TryGetLevelVariable(key, false);
}

std::shared_ptr<Platform::IBindingVariable> CurrenciesViewDataGroup::TryGetValueInternal(std::string_view key)
{
    return TryGetLevelVariable(key, true);
}

std::shared_ptr<Platform::IBindingVariable> MatchGroup::TryGetValueInternal(std::string_view key)
{
    if (key == "canRematch") // stays true when the match model is gone
        return Variable<bool>([](NodeGroupComposer& composer, const DataScope& context) {
            return Propagator::SelectFromNotNullToValue(
                GetObservableModel<IFriendlyMatchModel>(context, composer), composer, [](const auto&) { return true; });
        });
    if (key == "isChallenged")
        return Variable<bool>(GetIsChallenged);
    if (key == "wins")
        return FollowModel(&IObservableFriendlyMatchModel::Wins);
    if (key == "draws")
        return FollowModel(&IObservableFriendlyMatchModel::Draws);
    if (key == "losses")
        return FollowModel(&IObservableFriendlyMatchModel::Losses);
    return nullptr;
}

} // namespace ZUB
