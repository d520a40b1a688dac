#include "framework/screens/StoreDefinition.h"

#include "framework/messaging/IMessage.h"
#include "framework/messaging/StoreMessages.h"
#include "framework/screens/LeaderboardPlayerInfo.h"
#include "framework/screens/NavigationParameters.h"
#include "framework/screens/ProductDefinition.h"

#include <gtest/gtest.h>

namespace ZUB
{
namespace
{

TEST(StoreDefinitionTest, ProductsMakeTheMessageThatBuysThem)
{
    const StoreItemProductDefinition item("Main", "Fist", "SC", 300);
    const auto message = item.CreateBuyMessage();
    const auto* buyItem = message->As<BuyItemMessage>();
    ASSERT_TRUE(buyItem);
    EXPECT_EQ(buyItem->storeId + buyItem->itemId + buyItem->currency, "MainFistSC");
    EXPECT_EQ(buyItem->price, 300);
    EXPECT_NE(item.CreateBuyMessage(), message);

    const DynamicIAPProductDefinition dynamic("Main", "Box", "SO", 1, "offer");
    const auto dynamicMessage = dynamic.CreateBuyMessage();
    const auto* buyDynamic = dynamicMessage->As<BuyDynamicInAppMessage>();
    ASSERT_TRUE(buyDynamic);
    EXPECT_EQ(
        buyDynamic->storeId + buyDynamic->itemId + buyDynamic->currency + buyDynamic->productId, "MainBoxSOoffer");

    const IAPProductDefinition inApp("drops1");
    EXPECT_EQ(inApp.ItemId(), "drops1");
    EXPECT_EQ(inApp.CreateBuyMessage()->As<BuyInAppMessage>()->productId, "drops1");

    EXPECT_EQ(DailyGiftProductDefinition().ItemId(), "DailyGift");
    EXPECT_TRUE(DailyGiftProductDefinition().CreateBuyMessage()->As<ClaimDailyGiftMessage>());
    EXPECT_EQ(ComingSoonProductDefinition().ItemId(), "ComingSoon");
    EXPECT_EQ(ComingSoonProductDefinition().CreateBuyMessage(), nullptr);
}

TEST(StoreDefinitionTest, AStoreItemAsText)
{
    EXPECT_EQ(
        StoreItemProductData("Main", "The \"Fist\"", "SC", 300).ToJson(),
        R"({"storeId":"Main","itemId":"The \"Fist\"","currency":"SC","price":300})");
}

TEST(LeaderboardPlayerInfoTest, FilteredNamesAreHiddenFromOthers)
{
    struct Case
    {
        const char* playerId;
        bool isFiltered;
        const char* expected;
    };
    const Case cases[] = {
        {"abc", true, "Player096354"},
        {"", true, "Player000000"},
        {"F0E1D2C3B4A59687", true, "Player281558"}, // the hash is negative as a signed integer
        {"abc", false, "Rude"},
        {"me", true, "Rude"}};
    for (const auto& [playerId, isFiltered, expected] : cases)
        EXPECT_EQ(LeaderboardPlayerInfo(1, playerId, "Rude", "", 0, 0, isFiltered, "me").filteredDisplayName, expected);
}

} // namespace
} // namespace ZUB
