#include "metagame/ProductDataProvider.h"

#include "framework/screens/ProductDefinition.h"
#include "framework/screens/TimeProvider.h"
#include "metagame/IAPAndAdsPlayFabAPI.h"
#include "metagame/ITitleCatalog.h"
#include "metagame/TestGame.h"
#include "services/local/LocalAds.h"
#include "services/local/TestEconomy.h"
#include "services/local/TestSheets.h"
#include "services/shop/LocalShop.h"

#include <gtest/gtest.h>

using namespace ZUB;
using namespace std::chrono;

namespace
{

class ProductDataProviderTest : public testing::Test
{
protected:
    ProductDataProviderTest() { game.Await(purchases.Initialize()); }
    ~ProductDataProviderTest() override { purchases.Dispose(); }

    TestGame game;
    TestSheets sheets;
    LocalShop shop{{game.folder.File("orders.json"), game.folder.File("shop.key"), k_testEconomy}, sheets, game.frames};
    LocalAds ads{sheets};
    IAPAndAdsPlayFabAPI purchases{*game.player, game.client, shop, ads};
    TimeProvider time{game.graph.graph, {100, 200}, game.frames};
    ProductDataProvider provider{
        time, *game.scope->Resolve<ITitleCatalog>(), *game.scope->Resolve<IObservablePlayerData>(), purchases};
};

} // namespace

TEST_F(ProductDataProviderTest, SaysWhatAProductGivesAndCosts)
{
    struct Case
    {
        std::shared_ptr<IProductDefinition> product;
        Reward reward;
        ProductPrice price;
    };
    const std::string drops = "games.halvo.zub.drops1";
    const Case cases[] = {
        {std::make_shared<StoreItemProductDefinition>("Coins", "CoinsPack", "HC", 20), {"Coins", 200}, {{"Drops", 20}}},
        {std::make_shared<StoreItemProductDefinition>("Cards", "unknown", "SC", 5), {"unknown", 1}, {{"Coins", 5}}},
        {std::make_shared<IAPProductDefinition>(drops), {"Drops", 50}, {{"", 1}, "XTS 0.99"}},
        {std::make_shared<DynamicIAPProductDefinition>("SpecialOffer", "EpicCardPack", "SO", 1, drops),
         {"EpicCardPack", 1},
         {{"", 1}, "XTS 0.99"}},
        {std::make_shared<DailyGiftProductDefinition>(), {"DailyGift", 1}, {{"DailyGiftCooldown", 1}}},
        {std::make_shared<ComingSoonProductDefinition>(), {"ComingSoon", 1}, {{"ComingSoon", 1}}},
    };
    for (const auto& [product, reward, price] : cases)
    {
        EXPECT_EQ(provider.GetProductReward(*product).reward, reward) << product->ItemId();
        EXPECT_EQ(provider.GetProductReward(*product).itemId, product->ItemId());
        EXPECT_EQ(provider.GetPrice(*product).price, price.price) << product->ItemId();
        EXPECT_EQ(provider.GetPrice(*product).localizedPrice, price.localizedPrice) << product->ItemId();
    }
}

TEST_F(ProductDataProviderTest, TheGiftIsThereAgainAtMidnightWhereverThePlayerIs)
{
    setenv("TZ", "Asia/Tokyo", 1);
    tzset();
    SharedValue<bool> gift;
    game.graph.Build([&](auto& composer) {
        gift = provider.GetIsProductAvailable(composer, DailyGiftProductDefinition());
        EXPECT_FALSE(provider.GetIsProductAvailable(composer, ComingSoonProductDefinition())->GetSilently());
        EXPECT_TRUE(provider.GetIsProductAvailable(composer, IAPProductDefinition("any"))->GetSilently());
    });
    const auto isThereAt = [&](seconds timeOfDay) {
        game.frames.SetUtcNow(sys_days(January / 1 / 2026) + timeOfDay);
        game.frames.Step(0);
        time.Tick();
        game.frames.Step(0);
        return gift->GetSilently();
    };
    EXPECT_TRUE(isThereAt(10h)) << "it was never claimed";
    EXPECT_TRUE(isThereAt(23h + 59min));
    game.Await(game.api->ClaimDailyGift());
    EXPECT_FALSE(isThereAt(23h + 59min + 30s));
    EXPECT_TRUE(isThereAt(24h));
    unsetenv("TZ");
    tzset();
}
