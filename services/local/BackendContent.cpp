#include "services/local/BackendContent.h"

#include "platform/base/File.h"
#include "platform/base/JsonReader.h"
#include "services/local/PlayerRecord.h"

#include <nlohmann/json.hpp>

namespace ZUB
{

using Json = nlohmann::ordered_json;
using Platform::Between;
using Platform::JsonReader;

constexpr Between k_amount{0, 1'000'000'000};

// Reads amounts by currency code.
constexpr auto k_money = [](JsonReader& json, auto& amounts) {
    json.Value(amounts, k_amount);
    for (const auto& [currency, amount] : amounts)
        if (!PlayerRecord().Balance(currency))
            json.Fail("there is no currency " + currency);
};

void Read(JsonReader& json, RandomCards& cards)
{
    json.Required("rarity", cards.rarity);
    json.Required("amount", cards.amount, k_amount);
}

void Read(JsonReader& json, NewPlayerGifts& gifts)
{
    json.Required("name", gifts.name);
    json.Required("currencies", gifts.currencies, k_money);
    json.Required("cards", gifts.cards);
    json.Required("moveSet", gifts.moveSet);
    json.Required("trainings", gifts.trainings);
    json.Required("trainers", gifts.trainers, k_amount);
}

void Read(JsonReader& json, BattleRewards& rewards)
{
    json.Required("trophies", rewards.trophies, k_amount);
    json.Required("winnersCoins", rewards.winnersCoins, k_amount);
    json.Required("coinsForTraining", rewards.coinsForTraining, k_amount);
    json.Required("winnersTrainers", rewards.winnersTrainers);
    json.Required("winnersTrainings", rewards.winnersTrainings);
    json.Required("mostTokens", rewards.mostTokens, k_amount);
    if (rewards.winnersTrainers.empty() || rewards.winnersTrainings.empty())
        json.Fail("expected at least one of winnersTrainers and of winnersTrainings");
}

void Read(JsonReader& json, AdRules& ad)
{
    json.Required("secondsSaved", ad.secondsSaved, k_amount);
    json.Required("perDay", ad.perDay, k_amount);
}

void Read(JsonReader& json, BattleTrackRules& track)
{
    json.Required("tokens", track.tokens, k_amount);
    json.Required("currencies", track.currencies, k_money);
}

void Read(JsonReader& json, Economy& economy)
{
    json.Required("newPlayer", economy.newPlayer);
    json.Required("battle", economy.battle);
    json.Required("trainingSlots", economy.trainingSlots, k_amount);
    json.Required("ad", economy.ad);
    json.Required("battleReward", economy.battleReward);
    json.Required("dailyGift", economy.dailyGift, k_money);
    json.Required("campaign", economy.campaign, k_money);
}

void Read(JsonReader& json, Rival& rival)
{
    json.Required("id", rival.id);
    json.Required("name", rival.name);
    json.Required("avatar", rival.avatar);
    json.Required("trophies", rival.trophies, k_amount);
    json.Required("xp", rival.xp, k_amount);
}

void Read(JsonReader& json, CardLevelStep& step)
{
    json.Required("Amount", step.copies, k_amount);
    json.Required("Cost", step.coins, k_amount);
    json.Required("XP", step.xp, k_amount);
}

namespace
{

struct CardRecord
{
    std::string id;
    std::string rarity;
};

void Read(JsonReader& json, CardRecord& card)
{
    json.Required("id", card.id);
    json.Required("rarity", card.rarity);
}

struct MoveSetRecord
{
    std::string id;
    std::vector<std::string> requiredCards;
};

void Read(JsonReader& json, MoveSetRecord& moveSet)
{
    json.Required("id", moveSet.id);
    json.Field("requiredCards", moveSet.requiredCards);
}

struct TrainingRecord
{
    std::string id;
    std::string name;
    TrainingType type;
};

void Read(JsonReader& json, TrainingRecord& training)
{
    json.Required("id", training.id);
    json.Required("name", training.name);
    json.Required("seconds", training.type.seconds, k_amount);
    json.Required("cards", training.type.cards);
}

struct TrainerRecord
{
    std::string id;
    std::string name;
};

void Read(JsonReader& json, TrainerRecord& trainer)
{
    json.Required("id", trainer.id);
    json.Required("name", trainer.name);
}

struct CardPackRecord
{
    std::string id;
    std::vector<RandomCards> cards;
};

void Read(JsonReader& json, CardPackRecord& pack)
{
    json.Required("id", pack.id);
    json.Required("cards", pack.cards);
}

struct CurrencyPackRecord
{
    std::string id;
    CurrencyBalances gives;
};

void Read(JsonReader& json, CurrencyPackRecord& pack)
{
    json.Required("id", pack.id);
    json.Required("gives", pack.gives, k_money);
}

struct CatalogRecord
{
    std::vector<CardRecord> cards;
    std::vector<MoveSetRecord> moveSets;
    std::vector<TrainingRecord> trainings;
    std::vector<TrainerRecord> trainers;
    std::vector<CardPackRecord> cardPacks;
    std::vector<CurrencyPackRecord> currencyPacks;
};

void Read(JsonReader& json, CatalogRecord& catalog)
{
    json.Field("cards", catalog.cards);
    json.Field("moveSets", catalog.moveSets);
    json.Field("trainings", catalog.trainings);
    json.Field("trainers", catalog.trainers);
    json.Field("cardPacks", catalog.cardPacks);
    json.Field("currencyPacks", catalog.currencyPacks);
}

struct StoreItemRecord
{
    std::string item;
    std::map<std::string, std::uint32_t> prices;
    std::int32_t bonusPercent = 0;
    bool isBestValue = false;
};

void Read(JsonReader& json, StoreItemRecord& item)
{
    json.Required("item", item.item);
    json.Field("prices", item.prices, k_money);
    json.Field("bonusPercent", item.bonusPercent);
    json.Field("isBestValue", item.isBestValue);
}

struct CardLevels
{
    std::vector<CardLevelStep> steps;
};

void Read(JsonReader& json, CardLevels& levels)
{
    json.Required("LevelUpInfos", levels.steps);
    json.IgnoreOtherFields();
}

struct Progression
{
    std::map<std::string, CardLevels> cards;
};

void Read(JsonReader& json, Progression& progression)
{
    json.Required("CardProgression", progression.cards);
    json.IgnoreOtherFields();
}

// The part of the title data that the backend's own rules need.
struct TitleRules
{
    std::int32_t accelerationSecondsPerDrop = 0;
    Progression progression;
};

void Read(JsonReader& json, TitleRules& rules)
{
    json.Required("AccelerationSecondsPerHC", rules.accelerationSecondsPerDrop, Between{1, k_amount.most});
    json.Required("ProgressionData", rules.progression);
    json.IgnoreOtherFields();
}

// Amounts are written as running totals: 4 and then 5 mean 4 of the first kind and 1 of the second.
Json TrainingCards(const std::vector<RandomCards>& cards)
{
    auto tables = Json::array();
    std::int32_t total = 0;
    for (const auto& [rarity, amount] : cards)
    {
        total += amount;
        tables.push_back(
            {{"TableId", rarity + "Cards"}, {"RandomRange", {{"Base", total}, {"Range", 0}, {"Divisor", 1}}}});
    }
    return tables;
}

void AddItem(BackendContent& content, std::string itemClass, std::string id, std::string name, const Json& customData)
{
    content.catalog.push_back({std::move(itemClass), std::move(id), std::move(name), customData.dump(), {}});
}

void AddCatalog(BackendContent& content, const CatalogRecord& catalog)
{
    for (const auto& [id, rarity] : catalog.cards)
    {
        AddItem(content, "Card", id, id, {{"Rarity", rarity}});
        content.cardsByRarity[rarity].push_back(id);
    }
    for (const auto& [id, requiredCards] : catalog.moveSets)
        AddItem(content, "BasicStateSet", id, id, {{"Requirements", requiredCards}});
    for (const auto& [id, name, type] : catalog.trainings)
    {
        AddItem(
            content, "Training", id, name, {{"DurationInSeconds", type.seconds}, {"Cards", TrainingCards(type.cards)}});
        content.trainings[id] = type;
    }
    for (const auto& [id, name] : catalog.trainers)
        AddItem(content, "Trainer", id, name, Json::object());
    for (const auto& [id, cards] : catalog.cardPacks)
    {
        AddItem(content, "CardPack", id, id, Json::object());
        content.cardPacks[id] = cards;
    }
    for (const auto& [id, gives] : catalog.currencyPacks)
    {
        AddItem(content, "CurrencyPack", id, id, Json::object());
        content.catalog.back().bundle = BundleContents{{gives.begin(), gives.end()}, {}};
    }
}

// Title data can hold only strings, so other values are stored as their JSON text.
void AddTitleData(BackendContent& content, const std::string& path)
{
    const auto text = Platform::ReadFile(path);
    auto rules = Platform::ReadJson<TitleRules>(text, path);
    content.accelerationSecondsPerDrop = rules.accelerationSecondsPerDrop;
    for (auto& [rarity, levels] : rules.progression.cards)
        content.cardLevels[rarity] = std::move(levels.steps);

    const auto title = Json::parse(text);
    for (const auto& [key, value] : title.items())
        content.titleData[key] = value.is_string() ? value.get<std::string>() : value.dump();
}

} // namespace

BackendContent LoadBackendContent(const std::string& folder)
{
    BackendContent content;
    AddTitleData(content, folder + "/title.json");
    AddCatalog(content, Platform::ReadJsonFile<CatalogRecord>(folder + "/catalog.json"));
    Json cards = Json::array();
    for (const CatalogItem& item : content.catalog)
        if (item.itemClass == "Card")
            cards.push_back(item.itemId);
    content.titleData["AllCards"] = cards.dump();
    content.economy = Platform::ReadJsonFile<Economy>(folder + "/economy.json");
    content.prices = LoadShopPrices(folder);
    content.rivals = Platform::ReadJsonFile<std::vector<Rival>>(folder + "/rivals.json");

    using Stores = std::map<std::string, std::vector<StoreItemRecord>>;
    for (auto& [id, items] : Platform::ReadJsonFile<Stores>(folder + "/stores.json"))
        for (auto& item : items)
        {
            const Json customData{{"BonusPercent", item.bonusPercent}, {"IsBestValue", item.isBestValue}};
            content.stores[id].push_back({item.item, std::move(item.prices), customData.dump()});
        }
    return content;
}

const CatalogItem* BackendContent::FindItem(std::string_view itemId) const
{
    const auto found = std::ranges::find(catalog, itemId, &CatalogItem::itemId);
    return found == catalog.end() ? nullptr : &*found;
}

const CardLevelStep* BackendContent::FindLevelStep(const std::string& cardId, std::int32_t level) const
{
    for (const auto& [rarity, cards] : cardsByRarity)
        if (std::ranges::find(cards, cardId) != cards.end())
        {
            const auto steps = cardLevels.find(rarity);
            const bool exists = steps != cardLevels.end() && level >= 0 && std::cmp_less(level, steps->second.size());
            return exists ? &steps->second[static_cast<std::size_t>(level)] : nullptr;
        }
    return nullptr;
}

} // namespace ZUB
