#include "app/MessageText.h"

#include "framework/messaging/LoadoutMessages.h"
#include "framework/messaging/MenuMessages.h"
#include "framework/messaging/StoreMessages.h"
#include "platform/base/JsonReader.h"

#include <gtest/gtest.h>

namespace ZUB
{
namespace
{

TEST(MessageTextTest, ReadsMessagesAsTestersWriteThem)
{
    EXPECT_TRUE(ReadMessage("OpenStoreMessage")->As<OpenStoreMessage>());
    EXPECT_EQ(
        ReadMessage(R"(OpenStoreSectionMessage {"categoryId": "Coins"})")->As<OpenStoreSectionMessage>()->categoryId,
        "Coins");

    const auto message = ReadMessage(R"(BuyItemMessage{"Price":5, "itemId":"Pack"})");
    const auto* purchase = message->As<BuyItemMessage>();
    ASSERT_TRUE(purchase);
    EXPECT_EQ(purchase->price, 5);
    EXPECT_EQ(purchase->itemId, "Pack");
    EXPECT_EQ(purchase->storeId, "");

    EXPECT_EQ(
        ReadMessage(R"(DeckMenuClickedMessage {"uiPosition": [1, 2.5]})")->As<DeckMenuClickedMessage>()->uiPosition.y,
        2.5F);

    EXPECT_FALSE(ReadMessage("Fight"));
    for (const char* wrong :
         {"BuyItemMessage {", "BuyItemMessage 5", R"(BuyItemMessage {"price": "much"})",
          R"(BuyItemMessage {"prize": 5})"})
        EXPECT_THROW(ReadMessage(wrong), Platform::JsonError) << wrong;
}

} // namespace
} // namespace ZUB
