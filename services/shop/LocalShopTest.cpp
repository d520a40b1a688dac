#include "services/shop/LocalShop.h"

#include "platform/base/LogCapture.h"
#include "platform/frame/FrameLoop.h"
#include "services/local/TestEconomy.h"
#include "services/local/TestFolder.h"
#include "services/local/TestPlayer.h"
#include "services/local/TestSheets.h"

#include <gtest/gtest.h>

using namespace ZUB;
using Json = nlohmann::ordered_json;

namespace
{

const std::string k_drops = "games.halvo.zub.drops1";

class LocalShopTest : public testing::Test
{
protected:
    LocalShopTest() { Start(); }

    void Start()
    {
        shop.emplace(LocalShopSettings{folder.File("orders.json"), keyPath, k_testEconomy}, sheets, frames);
        EXPECT_TRUE(shop->Initialize({k_drops, "unknown"}).IsCompleted());
        unfinished = shop->SubscribeToUnfinished([this](const PaidOrder& order) { delivered.push_back(order); });
    }

    ValidateGooglePlayPurchaseRequest Request(const PaidOrder& order) const
    {
        return {"XTS", 99, order.receipt, order.signature};
    }

    const Platform::Log::Capture log;
    const TestFolder folder;
    const std::string keyPath = folder.File("shop.key");
    Platform::FrameLoop frames;
    TestSheets sheets;
    std::vector<PaidOrder> delivered;
    Platform::DisposableHandle unfinished;
    std::optional<LocalShop> shop;
};

} // namespace

TEST_F(LocalShopTest, SellsWhatHasAPrice)
{
    EXPECT_EQ(shop->FindProduct(k_drops)->localizedPrice, "XTS 0.99");
    EXPECT_EQ(shop->FindProduct("unknown"), nullptr);
    EXPECT_THROW((void)shop->Buy("unknown", {}).Result(), PurchaseFailed);
    sheets.pays = false;
    EXPECT_THROW((void)shop->Buy(k_drops, {}).Result(), PurchaseFailed);
    EXPECT_FALSE(std::filesystem::exists(folder.File("orders.json")));
}

TEST_F(LocalShopTest, DeliversAnOrderUntilItIsConfirmed)
{
    const auto order = shop->Buy(k_drops, {}).Result();
    frames.Step(29);
    EXPECT_EQ(delivered.size(), 0) << "whoever bought it is at it";
    frames.Step(2);
    ASSERT_EQ(delivered.size(), 1);

    unfinished.Dispose();
    Start();
    frames.Step(0.1);
    ASSERT_EQ(delivered.size(), 2) << "after the next start";
    EXPECT_EQ(delivered[1].receipt, order.receipt);
    EXPECT_EQ(delivered[1].signature, order.signature);

    shop->Confirm(order.id);
    frames.Step(100);
    unfinished.Dispose();
    Start();
    frames.Step(100);
    EXPECT_EQ(delivered.size(), 2);
}

TEST_F(LocalShopTest, TheBackendGivesOnlyWhatWasPaidFor)
{
    LocalServer server(":memory:", k_testEconomy, keyPath);
    TestPlayer player(server);
    const auto order = shop->Buy(k_drops, {}).Result();

    auto otherProduct = Request(order);
    otherProduct.receiptJson.replace(otherProduct.receiptJson.find("drops1"), 6, "drops6");
    auto otherPrice = Request(order);
    otherPrice.purchasePrice = 1;
    auto otherCurrency = Request(order);
    otherCurrency.currencyCode = "EUR";
    auto otherSignature = Request(order);
    otherSignature.signature[0] ^= 1;
    for (const auto& forged : {otherProduct, otherPrice, otherCurrency, otherSignature})
        EXPECT_EQ(player.ErrorCode([&] { player.Ask(forged); }), static_cast<int>(BackendErrorCode::Refused))
            << forged.receiptJson;
    EXPECT_EQ(player.Balance("HC"), 20);

    player.Ask(Request(order));
    EXPECT_EQ(player.Balance("HC"), 70);
    EXPECT_EQ(
        player.ErrorCode([&] { player.Ask(Request(order)); }), static_cast<int>(BackendErrorCode::ReceiptAlreadyUsed));
    EXPECT_EQ(player.Balance("HC"), 70);
}

TEST(PriceTest, IsCutToHundredths)
{
    for (const auto& [price, hundredths] : std::initializer_list<std::pair<const char*, std::uint32_t>>{
             {"1.15", 115}, {"0.99", 99}, {"4.995", 499}, {"2", 200}, {"0.5", 50}, {"12.", 1200}})
        EXPECT_EQ(ToHundredths(price), hundredths) << price;
    for (const char* price : {"", "-1", "1,15", "0x1", "99999999999"})
        EXPECT_THROW(ToHundredths(price), std::invalid_argument) << price;
}
