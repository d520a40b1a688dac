#include "metagame/PlayFabPlayerStore.h"

#include "framework/screens/ProductDefinition.h"
#include "metagame/TitleCatalog.h"
#include "platform/base/JsonReader.h"
#include "platform/base/LogCapture.h"
#include "propagator/TestGraph.h"

#include <gtest/gtest.h>

using namespace ZUB;

namespace
{

// For example "Gold: SC 5 in Main", or only the item's id if it isn't sold.
std::string Describe(const IStoreProductDefinition& tile)
{
    const auto& product = tile.ProductDefinition();
    std::string text = product.ItemId();
    if (const auto* item = dynamic_cast<const IStoreItemProductDefinition*>(&product))
        text += ": " + item->Currency() + " " + std::to_string(item->Price()) + " in " + item->StoreId();
    if (const auto* inApp = dynamic_cast<const IIAPProductDefinition*>(&product))
        text += " by " + inApp->ProductId();
    return text;
}

class PlayFabPlayerStoreTest : public testing::Test
{
protected:
    ~PlayFabPlayerStoreTest() override { store.Dispose(); }

    // Returns the title and the tiles of each section.
    std::vector<std::vector<std::string>> Create(const std::string& sections)
    {
        store.SetPlayFabStoreDefinition(
            Platform::ReadJson<PlayFabStoreDefinition>(R"({"Sections": [)" + sections + "]}", "test"));
        store.CreateStoreDefinition();
        std::vector<std::vector<std::string>> tiles;
        for (const auto& section : store.StoreDefinition()->GetSilently()->Sections())
        {
            tiles.push_back({section->Title()});
            for (const auto& tile : section->Contents())
                tiles.back().push_back(Describe(*tile));
        }
        return tiles;
    }

    using Tiles = std::vector<std::vector<std::string>>;

    Platform::Log::Capture log;
    Propagator::TestGraph graph;
    TitleCatalog catalog;
    PlayFabPlayerStore store{graph.graph, catalog, {1000, 9000}};
};

} // namespace

TEST_F(PlayFabPlayerStoreTest, PricesSayHowAProductIsBought)
{
    const std::vector<StoreItem> items = {
        {"Both", {{"SC", 5}, {"HC", 1}}},
        {"Coins", {{"SC", 5}, {"SO", 1}}},
        {"Offer", {{"SO", 1}}},
        {"drops1", {}, R"({"BonusPercent": 10, "IsBestValue": true})"}};
    store.SetPlayFabStore("Main", items);
    const auto section =
        R"({"StoreSectionId": "Shop", "Style": "Simple", "ItemProviders": [{"Type": "PlayFab", "StoreId": "Main"}]})";

    EXPECT_EQ(Create(section), (Tiles{{"Shop", "Both: HC 1 in Main", "Coins: SC 5 in Main", "drops1 by drops1"}}));
    EXPECT_EQ(
        log.Texts(Platform::Log::Level::Error),
        std::vector<std::string>{"Could not find bundle for store item Offer. Skipping."});
    const auto& drops = *store.StoreDefinition()->GetSilently()->Sections()[0]->Contents()[2];
    EXPECT_EQ(drops.BonusPercent(), 10);
    EXPECT_TRUE(drops.IsBestValue());

    catalog.LoadCatalog({{.itemId = "offer1", .bundle = {{{{"SO", 1}}, {}}}}});
    EXPECT_EQ(Create(section)[0][3], "Offer: SO 1 in Main by offer1");
}

TEST_F(PlayFabPlayerStoreTest, WhatIsUnknownIsLeftOut)
{
    EXPECT_EQ(
        Create(R"(
            {"StoreSectionId": "Gifts", "Style": "Featured", "ItemProviders": [
                {"Type": "Newer"}, {}, null, {"Type": "DailyGift"}, {"Type": "PlayFab", "StoreId": "Lost"}]},
            {"StoreSectionId": "Odd", "Style": "simple"})"),
        (Tiles{{"Gifts", "DailyGift", "ComingSoon", "ComingSoon"}}));
    EXPECT_EQ(
        log.Texts(Platform::Log::Level::Error), (std::vector<std::string>{
                                                    "Could not find store section definition for Lost. Skipping.",
                                                    "Unknown store section style simple. Skipping."}));
}
