#include "metagame/PlayerLoader.h"

#include "metagame/BackendCommands.h"
#include "metagame/IPlayerData.h"
#include "metagame/IPlayerInventory.h"
#include "metagame/ITitleCatalog.h"
#include "metagame/ITitleData.h"
#include "metagame/PlayFabPlayerStore.h"
#include "platform/base/JsonReader.h"
#include "platform/base/Log.h"

namespace ZUB
{

struct StoredViewData
{
    std::optional<std::string> readyPlayerMeUrl;
};

void Read(Platform::JsonReader& json, StoredViewData& data)
{
    json.Field("ReadyPlayerMeUrl", data.readyPlayerMeUrl);
    json.IgnoreOtherFields();
}

struct StoredLoadout
{
    std::optional<std::string> basicStateSet;
    std::optional<std::vector<std::string>> deck;
};

void Read(Platform::JsonReader& json, StoredLoadout& loadout)
{
    json.Field("BasicStateSet", loadout.basicStateSet);
    json.Field("Deck", loadout.deck);
    json.IgnoreOtherFields();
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

int BalanceOf(const CurrencyBalances& balances, const char* currency)
{
    const auto found = balances.find(currency);
    return Required(found == balances.end() ? std::nullopt : std::optional(found->second), currency);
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
    const auto set = loadout->basicStateSet.value_or("");
    player.LoadBattlerLoadout(
        set.empty() ? "DefaultSet" : set, RepairDeck(loadout->deck.value_or(std::vector<std::string>()), inventory));
}

bool IsCampaignClaimed(const ReadOnlyData& data)
{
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

    player.LoadBattlerViewData(
        data.Json<StoredViewData>("BattlerViewData").value_or(StoredViewData()).readyPlayerMeUrl);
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
    models.TitleData.LoadTitleData(titleData);
    models.PlayerStore.SetPlayFabStoreDefinition(ReadStoreDefinition(titleData));

    const auto profile = info.playerProfile.value_or(PlayerProfile());
    models.PlayerData.LoadDisplayName(profile.displayName.value_or(""));
    // Before the profile, whose deck may only hold owned cards.
    models.PlayerInventory.LoadInventory(info.inventory.value_or(std::vector<ItemInstance>()));
    const auto& balances = Required(info.virtualCurrency, "currencies");
    models.PlayerData.LoadVirtualCurrencies(BalanceOf(balances, "HC"), BalanceOf(balances, "SC"));
    LoadProfile(ReadOnlyData(Required(info.readOnlyData, "player's data")), models.PlayerInventory, models.PlayerData);
}

// Each once, in the order of the sections.
std::vector<std::string> StoreIds(const std::optional<PlayFabStoreDefinition>& definition)
{
    std::vector<std::string> ids;
    for (const auto& section : Required(definition, "store definition").Sections)
        for (const auto& provider : section.ItemProviders)
            if (provider.Type == "PlayFab" && std::ranges::find(ids, provider.StoreId) == ids.end())
                ids.push_back(provider.StoreId);
    return ids;
}

} // namespace

Platform::Task<> LoadPlayer(MetagameModels models, BackendClient& backend, Platform::CancellationToken token)
{
    constexpr PlayerInfoParts k_parts{
        .titleData = true, .playerProfile = true, .virtualCurrency = true, .inventory = true, .readOnlyData = true};
    const auto info = co_await CallBackend(backend, GetPlayerInfoRequest{k_parts}, token);
    Apply(Required(info, "player"), models);

    models.TitleCatalog.LoadCatalog(co_await CallBackend(backend, GetCatalogItemsRequest{}, token));

    for (const auto& storeId : StoreIds(models.PlayerStore.PlayFabStoreDefinition()))
        models.PlayerStore.SetPlayFabStore(
            storeId, co_await CallBackend(backend, GetStoreItemsRequest{storeId}, token));
    models.PlayerStore.CreateStoreDefinition();
}

} // namespace ZUB
