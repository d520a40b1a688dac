#include "metagame/IAPAndAdsPlayFabAPI.h"
#include "metagame/TestGame.h"
#include "services/local/LocalAds.h"
#include "services/local/TestEconomy.h"
#include "services/local/TestSheets.h"
#include "services/shop/LocalShop.h"

#include <gtest/gtest.h>

using namespace ZUB;
using Platform::Log::Level;

namespace
{

const std::string k_drops = "games.halvo.zub.drops1";

class PurchasesTest : public testing::Test
{
protected:
    PurchasesTest()
    {
        Restart();
        game.Await(api->Initialize());
    }
    ~PurchasesTest() override { api->Dispose(); }

    // Simulates how the app restarts after an error: the shop stays the same, but gets a new client.
    void Restart()
    {
        if (api)
            api->Dispose();
        api.emplace(*game.player, game.client, shop, ads);
    }

    TestGame game;
    TestSheets sheets;
    LocalShop shop{{game.folder.File("orders.json"), game.folder.File("shop.key"), k_testEconomy}, sheets, game.frames};
    LocalAds ads{sheets};
    std::optional<IAPAndAdsPlayFabAPI> api;
};

} // namespace

TEST_F(PurchasesTest, DropsAreGivenForMoney)
{
    EXPECT_EQ(api->GetLocalizedPrice(k_drops), "XTS 0.99");
    EXPECT_TRUE(game.Await(api->BuyProductID(k_drops)));
    EXPECT_EQ(game.player->GetHardCurrency(), 70);
    sheets.pays = false;
    EXPECT_FALSE(game.Await(api->BuyProductID(k_drops)));
    EXPECT_TRUE(game.log.Texts(Level::Error).empty()) << "to cancel is no error";
    EXPECT_FALSE(api->IsBusy());
    game.Pass(60);
    EXPECT_EQ(game.player->GetHardCurrency(), 70);
}

TEST_F(PurchasesTest, ThereIsOneAtATime)
{
    sheets.payment.emplace();
    const auto first = api->BuyProductID(k_drops);
    EXPECT_FALSE(game.Await(api->BuyProductID(k_drops)));
    EXPECT_EQ(game.log.Texts(Level::Error).back(), "IAP Service is busy!");
    sheets.payment->TrySetResult(true);
    EXPECT_TRUE(game.Await(first));
}

TEST_F(PurchasesTest, WhatWasPaidIsGivenOnceWhateverHappens)
{
    const std::function<void()> faults[] = {
        [&] { game.connection.Refuse({BackendErrorCode::NoConnection, "offline"}); },
        [&] { game.connection.LoseAnswers(); },
    };
    int drops = 20;
    for (const auto& fault : faults)
    {
        fault();
        EXPECT_THROW(game.Await(api->BuyProductID(k_drops)), std::runtime_error);
        Restart();
        game.Await(api->Initialize());
        game.Pass(100);
        EXPECT_EQ(game.player->GetHardCurrency(), drops += 50);
    }
}

TEST_F(PurchasesTest, APurchaseHasSucceededBeforeTheBalancesAreKnown)
{
    game.spy.onRequest = [&](const BackendRequest& request) {
        if (std::holds_alternative<GetUserInventoryRequest>(request))
            game.connection.Refuse({BackendErrorCode::NoConnection, "offline"});
    };
    EXPECT_TRUE(game.Await(api->BuyProductID(k_drops)));
    EXPECT_EQ(game.player->GetHardCurrency(), 20);
}

TEST_F(PurchasesTest, WithoutAShopTheGameGoesOn)
{
    LocalShop closed({game.folder.File("orders.json"), "/dev/null/key", k_testEconomy}, sheets, game.frames);
    IAPAndAdsPlayFabAPI other(*game.player, game.client, closed, ads);
    game.Await(other.Initialize());
    EXPECT_FALSE(game.Await(other.BuyProductID(k_drops)));
    EXPECT_EQ(game.log.Texts(Level::Error).back(), "IAP Service is not initializing! Aborting...");
    EXPECT_EQ(other.GetLocalizedPrice(k_drops), "");
    other.Dispose();
}

TEST_F(PurchasesTest, AnAdCountsWhenItWasWatchedToItsEnd)
{
    for (const bool isWatched : {true, false})
    {
        Restart(); // the new client must work without initializing the ads again
        sheets.ad.emplace();
        const auto ad = api->ShowRewardedAd();
        EXPECT_FALSE(game.Await(api->ShowRewardedAd())) << "one is showing";
        sheets.ad->TrySetResult(isWatched);
        EXPECT_EQ(game.Await(ad), isWatched);
    }
}
