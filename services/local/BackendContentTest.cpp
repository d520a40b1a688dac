#include "services/local/BackendContent.h"

#include "platform/base/File.h"
#include "platform/base/JsonReader.h"
#include "services/local/TestEconomy.h"
#include "services/local/TestFolder.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

#include <cmath>
#include <filesystem>

using namespace ZUB;
using Json = nlohmann::json;

namespace
{

const BackendContent& Content()
{
    static const BackendContent content = LoadBackendContent("content/backend");
    return content;
}

std::string ClassOf(const std::string& itemId)
{
    const auto* item = Content().FindItem(itemId);
    return item ? item->itemClass : "";
}

Json CustomData(const std::string& itemId) { return Json::parse(*Content().FindItem(itemId)->customData); }

} // namespace

TEST(BackendContentTest, AmountsOfTrainingsAreWrittenAsRunningTotals)
{
    const BackendContent content = LoadBackendContent(k_testEconomy);
    const auto training = Json::parse(*content.FindItem("TrainingShort")->customData);
    EXPECT_EQ(training["DurationInSeconds"], 3600);
    EXPECT_EQ(training["Cards"][0]["RandomRange"]["Base"], 4);
    EXPECT_EQ(training["Cards"][1]["RandomRange"]["Base"], 5);
}

TEST(BackendContentTest, EverythingThatIsGivenExists)
{
    const Economy& economy = Content().economy;
    for (const auto& card : economy.newPlayer.cards)
        EXPECT_EQ(ClassOf(card), "Card") << card;
    EXPECT_GE(economy.newPlayer.cards.size(), 8u);
    EXPECT_EQ(ClassOf(economy.newPlayer.moveSet), "BasicStateSet");
    for (const auto& trainer : economy.battle.winnersTrainers)
        EXPECT_EQ(ClassOf(trainer), "Trainer") << trainer;
    for (const auto& [trainer, amount] : economy.newPlayer.trainers)
        EXPECT_EQ(ClassOf(trainer), "Trainer") << trainer;
    for (const auto* trainings : {&economy.newPlayer.trainings, &economy.battle.winnersTrainings})
        for (const auto& training : *trainings)
            EXPECT_EQ(ClassOf(training), "Training") << training;

    std::vector<RandomCards> random;
    for (const auto& [id, training] : Content().trainings)
        random.insert(random.end(), training.cards.begin(), training.cards.end());
    for (const auto& [id, cards] : Content().cardPacks)
        random.insert(random.end(), cards.begin(), cards.end());
    for (const auto& cards : random)
        EXPECT_TRUE(Content().cardsByRarity.contains(cards.rarity)) << cards.rarity;
    for (const auto& [rarity, cards] : Content().cardsByRarity)
        EXPECT_TRUE(Content().cardLevels.contains(rarity)) << rarity;
}

TEST(BackendContentTest, AmountsAreSensible)
{
    const Economy& economy = Content().economy;
    EXPECT_GT(economy.trainingSlots, 0);
    EXPECT_LE(economy.trainingSlots, 4) << "home has no room for more";
    EXPECT_EQ(economy.battleReward.tokens, 1000) << "the battle track is that long";
    EXPECT_EQ(economy.ad.perDay, 3) << "the game offers as many";
    EXPECT_LE(economy.battle.mostTokens, economy.battleReward.tokens);

    for (const auto& [id, training] : Content().trainings)
        EXPECT_TRUE(training.seconds > 0 && !training.cards.empty()) << id;
    for (const auto& [id, cards] : Content().cardPacks)
        EXPECT_FALSE(cards.empty()) << id;
    for (const auto& [rarity, steps] : Content().cardLevels)
        for (std::size_t i = 0; i < steps.size(); ++i)
        {
            EXPECT_GT(steps[i].copies, 0) << rarity << " " << i;
            if (i > 0)
                EXPECT_GE(steps[i].coins, steps[i - 1].coins) << rarity << " " << i;
        }
    for (const auto& [store, items] : Content().stores)
        for (const auto& item : items)
            if (item.prices.empty())
                EXPECT_TRUE(Content().prices.products.contains(item.itemId)) << item.itemId << " has no price";
}

TEST(BackendContentTest, WhoUpgradesEverythingReachesTheTopLevel)
{
    std::int64_t xp = 0;
    for (const auto& [rarity, cards] : Content().cardsByRarity)
        for (const auto& step : Content().cardLevels.at(rarity))
            xp += std::int64_t{step.xp} * static_cast<std::int64_t>(cards.size());
    const auto progression = Json::parse(Content().titleData.at("ProgressionData"));
    for (const auto& step : progression["PlayerProgression"]["LevelUpRequirements"])
        xp -= step["XP"].get<std::int64_t>();
    EXPECT_GE(xp, 0) << "upgrades are the only source of XP";
}

// The translations name the number of minutes themselves, because the backend doesn't send that number to the client.
TEST(BackendContentTest, TextsNameTheMinutesThatAnAdSaves)
{
    const std::int32_t minutes = Content().economy.ad.secondsSaved / 60;
    for (const auto& locale : Json::parse(Platform::ReadFile("content/strings/locales.json")))
    {
        const std::string file = "content/strings/" + locale.at("code").get<std::string>() + ".json";
        const auto texts = Json::parse(Platform::ReadFile(file)).at("Core").get<std::map<std::string, std::string>>();
        if (!texts.contains("training.ad"))
            continue; // missing texts appear in English
        const std::string& text = texts.at("training.ad");
        const auto start = text.find_first_of("0123456789");
        EXPECT_TRUE(start != std::string::npos && std::stoi(text.substr(start)) == minutes)
            << file << ": training.ad says \"" << text << "\", where it is " << minutes;
    }
}

TEST(BackendContentTest, AnUnknownCurrencyIsAnErrorThatNamesItsPlace)
{
    const TestFolder folder;
    std::filesystem::copy(k_testEconomy, folder.File(""));
    Platform::WriteFile(folder.File("stores.json"), R"({"Offers": [{"item": "EpicCardPack", "prices": {"OS": 1}}]})");
    try
    {
        LoadBackendContent(folder.File(""));
        FAIL();
    }
    catch (const Platform::JsonError& error)
    {
        EXPECT_NE(
            std::string(error.what()).find("stores.json: Offers[0].prices: there is no currency OS"), std::string::npos)
            << error.what();
    }
}

TEST(BackendContentTest, TheStoreSellsWhatTheGameCanBuy)
{
    const auto definition = Json::parse(Content().titleData.at("MainStoreDefinition"));
    std::set<std::string> sections;
    for (const auto& section : definition["Sections"])
    {
        sections.insert(section["StoreSectionId"]);
        for (const auto& provider : section["ItemProviders"])
            if (provider.contains("StoreId"))
                EXPECT_TRUE(Content().stores.contains(provider["StoreId"])) << provider;
    }
    for (const char* wanted : {"Coins", "Drops"})
        EXPECT_TRUE(sections.contains(wanted)) << "buttons of the game lead to " << wanted;

    for (const auto& [id, store] : Content().stores)
        for (const auto& item : store)
        {
            const auto* found = Content().FindItem(item.itemId);
            ASSERT_TRUE(found) << item.itemId;
            // After a purchase for coins or drops, the client reloads only its balances, so it wouldn't show new items.
            if (!item.prices.contains("SO"))
                EXPECT_TRUE(found->bundle && found->bundle->itemIds.empty())
                    << item.itemId << " isn't a currency pack, so stores.json can't sell it for coins or drops";
        }
}

TEST(BackendContentTest, LargerPacksAreWorthWhatTheirBonusSays)
{
    double before = 0; // drops per unit of money, in the smaller pack
    double plain = 0;  // the same for the first pack, which has no bonus
    for (const StoreItem& item : Content().stores.at("Drops"))
    {
        const double drops = Content().FindItem(item.itemId)->bundle->virtualCurrencies.front().second;
        const double worth = drops / std::stod(Content().prices.products.at(item.itemId));
        plain = plain == 0 ? worth : plain;
        EXPECT_GT(worth, before) << item.itemId << " gives less for the money than the smaller pack";
        const int written = Json::parse(*item.customData)["BonusPercent"];
        const long bonus = std::lround((worth / plain - 1) * 100);
        if (std::abs(written - bonus) > 2)
            ADD_FAILURE() << item.itemId << ": by prices.json and catalog.json, its bonusPercent in stores.json is "
                          << bonus << ", not " << written;
        before = worth;
    }
}

TEST(BackendContentTest, EveryCardAndMoveSetCanFight)
{
    std::set<std::string> authored;
    for (const auto& file : std::filesystem::recursive_directory_iterator("content/battle"))
        if (file.is_regular_file())
            authored.insert(file.path().stem());
    for (const auto& item : Content().catalog)
        if (item.itemClass == "Card" || item.itemClass == "BasicStateSet")
            EXPECT_TRUE(authored.contains(item.itemId)) << item.itemId;
}

TEST(BackendContentTest, MoveSetsAreUnlockedByCardsThatExist)
{
    for (const auto& item : Content().catalog)
        if (item.itemClass == "BasicStateSet")
        {
            const auto data = CustomData(item.itemId);
            for (const std::string card : data["Requirements"])
                EXPECT_EQ(ClassOf(card), "Card") << item.itemId;
        }
}
