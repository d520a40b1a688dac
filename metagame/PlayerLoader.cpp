#include "metagame/PlayerLoader.h"

#include "metagame/BackendCommands.h"
#include "metagame/BackendJson.h"
#include "metagame/IPlayerData.h"
#include "metagame/IPlayerInventory.h"
#include "metagame/ITitleCatalog.h"
#include "metagame/ITitleData.h"
#include "metagame/PlayFabPlayerStore.h"
#include "platform/base/Log.h"

namespace ZUB
{

struct StoredViewData
{
    std::optional<std::string> readyPlayerMeUrl;
};

void Read(Platform::JsonReader& json, StoredViewData& data)
{
    ReadField(json, "ReadyPlayerMeUrl", data.readyPlayerMeUrl);
}

struct StoredLoadout
{
    std::string basicStateSet;
    std::vector<std::string> deck;
};

void Read(Platform::JsonReader& json, StoredLoadout& loadout)
{
    ReadField(json, "BasicStateSet", loadout.basicStateSet);
    ReadField(json, "Deck", loadout.deck);
}

struct StoredCampaign
{
    bool isClaimed = false;
};

void Read(Platform::JsonReader& json, StoredCampaign& campaign)
{
    campaign.isClaimed = json.Has("Claimed"); // whatever its value
    json.IgnoreOtherFields();
}

namespace
{

using Texts = std::map<std::string, std::string>;
using OptionalText = std::optional<std::string>;

constexpr std::size_t k_deckSize = 8;

template <typename T>
const T& Required(const std::optional<T>& part, const char* name)
{
    if (!part)
        throw std::runtime_error(std::string("The backend's answer lacks the ") + name);
    return *part;
}

// What only the backend may write of a player.
class ReadOnlyData
{
public:
    explicit ReadOnlyData(const Texts& texts) : _texts(texts) {}

    OptionalText Text(const char* key) const
    {
        const auto found = _texts.find(key);
        return found == _texts.end() ? std::nullopt : std::optional(found->second);
    }
    bool HasText(const char* key) const { return !Text(key).value_or("").empty(); }
    int Number(const char* key) const { return OptionalNumber(key).value_or(0); }
    std::optional<int> OptionalNumber(const char* key) const { return TryReadNumber(Text(key).value_or("")); }

    // Nothing when the text is absent or empty.
    template <typename Record>
    std::optional<Record> Json(const char* key) const
    {
        return HasText(key) ? std::optional(Platform::ReadJson<Record>(*Text(key), key)) : std::nullopt;
    }

private:
    const Texts& _texts;
};

// Eight slots, with cards that the player owns.
std::vector<std::string> RepairDeck(std::vector<std::string> deck, const IPlayerInventory& inventory)
{
    deck.resize(k_deckSize);
    for (auto& card : deck)
        if (!inventory.HasCard(card))
            card.clear();
    return deck;
}

void LoadLoadout(const ReadOnlyData& data, const IPlayerInventory& inventory, IPlayerData& player)
{
    const auto loadout = data.Json<StoredLoadout>("BattlerLoadoutData");
    if (!loadout)
        return player.LoadBattlerLoadout(std::nullopt, {});
    const auto& set = loadout->basicStateSet;
    player.LoadBattlerLoadout(set.empty() ? "DefaultSet" : set, RepairDeck(loadout->deck, inventory));
}

// A player without an avatar gets a new one, so one that can't be read doesn't have to keep anybody out.
OptionalText AvatarUrl(const ReadOnlyData& data)
{
    try
    {
        return data.Json<StoredViewData>("BattlerViewData").value_or(StoredViewData()).readyPlayerMeUrl;
    }
    catch (const Platform::JsonError&)
    {
        return std::nullopt;
    }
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

    // Dates count only together with their numbers.
    const auto adsWatched = data.OptionalNumber("AdsWatchedInSamePeriod");
    player.UpdateAdsCooldown(adsWatched ? data.Text("LastWatchedAdTime") : std::nullopt, adsWatched.value_or(0));
    const auto progress = data.OptionalNumber("DailyTrainingProgress");
    player.UpdateDailyTrainingProgress(
        progress ? data.Text("DailyTrainingFullRechargeTime") : std::nullopt, progress.value_or(0));
    player.UpdateLastDailyGiftClaimTime(data.Text("LastDailyGiftClaimTime"));

    player.LoadBattlerViewData(AvatarUrl(data));
    LoadLoadout(data, inventory, player);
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

void Apply(const PlayerInfo& info, const MetagameModels& models)
{
    const auto& titleData = Required(info.titleData, "title data");
    models.titleData.LoadTitleData(titleData);
    models.playerStore.SetPlayFabStoreDefinition(ReadStoreDefinition(titleData));

    const auto profile = info.playerProfile.value_or(PlayerProfile());
    models.playerData.LoadDisplayName(profile.displayName.value_or(""));
    // Before the profile, whose deck may only hold owned cards.
    models.playerInventory.LoadInventory(info.inventory.value_or(std::vector<ItemInstance>()));
    LoadBalances(models.playerData, Required(info.virtualCurrency, "currencies"));
    LoadProfile(ReadOnlyData(Required(info.readOnlyData, "player's data")), models.playerInventory, models.playerData);
}

// Each once, in the order of the sections.
std::vector<std::string> StoreIds(const std::optional<PlayFabStoreDefinition>& definition)
{
    std::vector<std::string> ids;
    for (const auto& section : Required(definition, "store definition").sections)
        for (const auto& provider : section.itemProviders)
            if (provider.type == "PlayFab" && std::ranges::find(ids, provider.storeId) == ids.end())
                ids.push_back(provider.storeId);
    return ids;
}

// Fails as no other request does: with the error's message alone.
Platform::Task<std::vector<StoreItem>>
LoadStore(BackendClient& backend, std::string storeId, Platform::CancellationToken token)
{
    try
    {
        co_return co_await CallBackend(backend, GetStoreItemsRequest{std::move(storeId)}, token);
    }
    catch (const PlayFabErrorException& exception)
    {
        throw std::runtime_error(exception.Error().message);
    }
}

} // namespace

Platform::Task<> LoadPlayer(MetagameModels models, BackendClient& backend, Platform::CancellationToken token)
{
    constexpr PlayerInfoParts k_parts{
        .titleData = true, .playerProfile = true, .virtualCurrency = true, .inventory = true, .readOnlyData = true};
    const PlayerInfo nothingKnown{
        .titleData = Texts(), .virtualCurrency = {{{"HC", 0}, {"SC", 0}}}, .readOnlyData = Texts()};
    const auto info = co_await CallBackend(backend, GetPlayerInfoRequest{k_parts}, token);
    Apply(info.value_or(nothingKnown), models);

    models.titleCatalog.LoadCatalog(co_await CallBackend(backend, GetCatalogItemsRequest{}, token));

    for (const auto& storeId : StoreIds(models.playerStore.PlayFabStoreDefinition()))
        models.playerStore.SetPlayFabStore(storeId, co_await LoadStore(backend, storeId, token));
    models.playerStore.CreateStoreDefinition();
}

} // namespace ZUB
