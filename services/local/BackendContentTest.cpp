#include "services/local/BackendContent.h"

#include "platform/base/File.h"
#include "platform/base/JsonReader.h"
#include "services/local/TestFolder.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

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
    const auto training = CustomData("TrainingShort");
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

TEST(BackendContentTest, AnUnknownCurrencyIsAnErrorThatNamesItsPlace)
{
    const TestFolder folder;
    std::filesystem::copy("content/backend", folder.File(""));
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
            // After a purchase for coins or drops, the game reloads its balances and nothing else.
            if (!item.prices.contains("SO"))
                EXPECT_TRUE(found->bundle && found->bundle->itemIds.empty()) << item.itemId;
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
