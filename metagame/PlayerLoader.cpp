#include "metagame/PlayerLoader.h"

#include "metagame/BackendCommands.h"
#include "metagame/IPlayerData.h"
#include "metagame/IPlayerInventory.h"
#include "metagame/ITitleCatalog.h"
#include "metagame/ITitleData.h"
#include "metagame/PlayFabPlayerStore.h"
#include "metagame/ReadOnlyData.h"
#include "platform/base/Log.h"

namespace ZUB
{

struct StoredCampaign
{
    bool isClaimed = false;
};

void Read(Platform::JsonReader& json, StoredCampaign& campaign)
{
    campaign.isClaimed = json.Has("Claimed"); // the key alone counts, whatever its value
    json.IgnoreOtherFields();
}

namespace
{

using Texts = std::map<std::string, std::string>;

template <typename T>
const T& Required(const std::optional<T>& part, const char* name)
{
    if (!part)
        throw std::runtime_error(std::string("The backend's answer lacks the ") + name);
    return *part;
}

bool IsCampaignClaimed(const ReadOnlyData& data)
{
    if (const auto text = data.Text("Campaigns"))
        Platform::Log::Warning(*text);
    const auto campaigns = data.Json<std::map<std::string, StoredCampaign>>("Campaigns");
    return campaigns && campaigns->contains("Discord") && campaigns->at("Discord").isClaimed;
}

void LoadProfile(const ReadOnlyData& data, const IPlayerInventory& inventory, IPlayerData& player)
{
    player.LoadIsDebug(data.Text("IsDebug").has_value());
    player.UpdateXP(data.Number("XP"));
    player.UpdateTrophies(data.Number("Trophies"));
    player.LoadTutorialComplete(data.HasText("Tutorial0Step"));

    // The date is ignored if the number of ads is missing.
    const auto adsWatched = data.OptionalNumber("AdsWatchedInSamePeriod");
    player.UpdateAdsCooldown(adsWatched ? data.Text("LastWatchedAdTime") : std::nullopt, adsWatched.value_or(0));
    const auto progress = data.OptionalNumber("DailyTrainingProgress");
    player.UpdateDailyTrainingProgress(
        progress ? data.Text("DailyTrainingFullRechargeTime") : std::nullopt, progress.value_or(0));
    player.UpdateLastDailyGiftClaimTime(data.Text("LastDailyGiftClaimTime"));

    player.LoadBattlerViewData(data.ReadyPlayerMeUrl());
    auto loadout = data.Loadout([&](const std::string& card) { return inventory.HasCard(card); });
    player.LoadBattlerLoadout(std::move(loadout.basicStateSet), std::move(loadout.deck));
    player.UpdateSeasonPerformance(data.Number("Win"), data.Number("Draw"), data.Number("Lose"));
    player.UpdateDiscordCampaignClaimed(IsCampaignClaimed(data));
}

std::optional<PlayFabStoreDefinition> ReadStoreDefinition(const Texts& titleData)
{
    const auto found = titleData.find("MainStoreDefinition");
    if (found == titleData.end())
        return std::nullopt;
    try
    {
        return Platform::ReadJson<std::optional<PlayFabStoreDefinition>>(found->second, "MainStoreDefinition");
    }
    catch (const Platform::JsonError& error)
    {
        Platform::Log::Error(std::string("Failed to parse MainStoreDefinition: ") + error.what());
        return std::nullopt;
    }
}

// The ids of the backend stores that the definition names, without duplicates, in the order of its sections.
std::vector<std::string> StoreIds(const std::optional<PlayFabStoreDefinition>& definition)
{
    std::vector<std::string> ids;
    for (const auto& section : Required(definition, "store definition").sections)
        for (const auto& provider : section.itemProviders)
            if (provider.type == "PlayFab" && std::ranges::find(ids, provider.storeId) == ids.end())
                ids.push_back(provider.storeId);
    return ids;
}

// Cancels the load when another player has signed in meanwhile, so that nobody gets another player's data.
template <typename Request>
Platform::Task<typename Request::Answer> Ask(BackendSession backend, Request request, Platform::CancellationToken token)
{
    auto answer = co_await CallBackend(backend, std::move(request), token);
    if (!backend.IsCurrent())
        throw Platform::OperationCancelled();
    co_return answer;
}

// Loads the items of one of the backend's stores. Fails with a plain runtime_error, unlike the other requests.
Platform::Task<std::vector<StoreItem>>
LoadStore(BackendSession backend, std::string storeId, Platform::CancellationToken token)
{
    try
    {
        co_return co_await Ask(backend, GetStoreItemsRequest{std::move(storeId)}, token);
    }
    catch (const PlayFabErrorException& exception)
    {
        throw std::runtime_error(exception.Error().message);
    }
}

} // namespace

Platform::Task<std::optional<PlayerInfo>> RequestPlayer(BackendSession backend, Platform::CancellationToken token)
{
    constexpr PlayerInfoParts k_parts{
        .titleData = true, .playerProfile = true, .virtualCurrency = true, .inventory = true, .readOnlyData = true};
    return Ask(std::move(backend), GetPlayerInfoRequest{k_parts}, std::move(token));
}

void ApplyPlayer(const PlayerInfo& info, const MetagameModels& models)
{
    const auto& titleData = Required(info.titleData, "title data");
    models.titleData.LoadTitleData(titleData);
    models.playerStore.SetPlayFabStoreDefinition(ReadStoreDefinition(titleData));

    const auto profile = info.playerProfile.value_or(PlayerProfile());
    models.playerData.LoadDisplayName(profile.displayName.value_or(""));
    // The inventory is loaded before the profile, because the deck may only hold owned cards.
    models.playerInventory.LoadInventory(info.inventory.value_or(std::vector<ItemInstance>()));
    LoadBalances(models.playerData, Required(info.virtualCurrency, "currencies"));
    LoadProfile(ReadOnlyData(Required(info.readOnlyData, "player's data")), models.playerInventory, models.playerData);
}

Platform::Task<> LoadPlayer(MetagameModels models, BackendSession backend, Platform::CancellationToken token)
{
    const PlayerInfo nothingKnown{
        .titleData = Texts(), .virtualCurrency = {{{"HC", 0}, {"SC", 0}}}, .readOnlyData = Texts()};
    ApplyPlayer((co_await RequestPlayer(backend, token)).value_or(nothingKnown), models);
    models.titleCatalog.LoadCatalog(co_await Ask(backend, GetCatalogItemsRequest{}, token));
    for (const auto& storeId : StoreIds(models.playerStore.PlayFabStoreDefinition()))
        models.playerStore.SetPlayFabStore(storeId, co_await LoadStore(backend, storeId, token));
    models.playerStore.CreateStoreDefinition();
}

} // namespace ZUB
