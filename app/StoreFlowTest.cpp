#include "app/TestApp.h"
#include "framework/screens/StoreModel.h"
#include "metagame/IPlayerData.h"
#include "metagame/IPlayerInventory.h"
#include "player/settings/AudioConfig.h"
#include "services/BackendClient.h"
#include "services/local/Database.h"
#include "services/local/Schema.h"

#include <gtest/gtest.h>

namespace ZUB
{
namespace
{

struct StoreFlowTest : PlayedAppTest
{
    StoreFlowTest()
    {
        app.Open();
        Press("Reject", 3);
    }
    void SkipReveal()
    {
        while (app.Screens().ends_with("TrainingCompleteScreen"))
            Press("BackgroundClickedMessage");
    }
    void OpenStore(const std::string& section)
    {
        Press("Store");
        Press("StoreSectionShortcut " + section);
    }
    std::string Section() const
    {
        return app.Find<IObservableStoreModel>()->RequestedSection()->GetSilently()->sectionId;
    }
    int Drops() const { return app.Find<IPlayerData>()->GetHardCurrency(); }
    int Coins() const { return app.Find<IPlayerData>()->GetSoftCurrency(); }
    void SetDrops(int drops) { app.Find<IPlayerData>()->UpdateHardCurrency(drops); }
};

TEST_F(StoreFlowTest, DropsCostMoneyOnlyIfOnePays)
{
    OpenStore("Drops");
    Press("Buy games.halvo.zub.drops1");
    app.TakeLog("");
    Press("Cancel");
    EXPECT_EQ(app.Screens(), "HomeScreen StoreScreen");
    EXPECT_EQ(Drops(), 20);
    for (const auto& entry : app.log.entries)
        EXPECT_NE(entry.level, Platform::Log::Level::Error) << entry.text;

    Press("Buy games.halvo.zub.drops1");
    Press("Pay");
    EXPECT_EQ(app.Screens(), "HomeScreen StoreScreen");
    EXPECT_EQ(Drops(), 70);
}

TEST_F(StoreFlowTest, AMessageTurnsToASection) // the example in ./play --help
{
    Press("Store");
    Press(R"(OpenStoreSectionMessage {"categoryId": "Coins"})");
    EXPECT_EQ(Section(), "Coins");
}

TEST_F(StoreFlowTest, ThePlusLeadsStraightToTheDrops)
{
    app.Press("BuyDrops");
    app.Pass(0.25); // the store is still sliding in
    const auto first = FindButton("Buy games.halvo.zub.drops1");
    app.Pass(1);
    const auto then = FindButton("Buy games.halvo.zub.drops1");
    ASSERT_TRUE(first && then);
    EXPECT_FLOAT_EQ(first->y, then->y) << "the list doesn't scroll";
    EXPECT_EQ(Section(), "Drops");
}

TEST_F(StoreFlowTest, CoinsCostDropsAndWhoLacksThemComesBackToTheSameSection)
{
    OpenStore("Coins");
    Press("Buy CoinsPack");
    Press("Accept");
    EXPECT_EQ(Drops(), 0);
    EXPECT_GT(Coins(), 100);

    const int coins = Coins();
    SetDrops(19);
    Press("Buy CoinsPack");
    Press("Accept");
    EXPECT_EQ(app.Screens(), "HomeScreen StoreScreen OptionsDialogScreen");
    Press("Accept");
    EXPECT_EQ(app.Screens(), "HomeScreen StoreScreen");
    EXPECT_EQ(Section(), "Coins");
    EXPECT_EQ(Coins(), coins);
}

TEST_F(StoreFlowTest, AnOfferThatWasPaidForAndNeverGotIsNotPaidForAgain)
{
    const std::string offer = R"({"storeId": "SpecialOffer", "itemId": "EpicCardPack", "currency": "SO", "price": 1, )"
                              R"("productId": "games.halvo.zub.specialoffer"})";
    Press("Store");
    // As if the app had been closed after the payment, before the pack was delivered.
    Press(R"(BuyInAppMessage {"productId": "games.halvo.zub.specialoffer"})");
    Press("Pay");
    app.TakeLog("");
    Press("BuyDynamicInAppMessage " + offer);
    EXPECT_EQ(app.Screens(), "HomeScreen StoreScreen TrainingCompleteScreen");
    SkipReveal();
    Press("BuyDynamicInAppMessage " + offer);
    EXPECT_TRUE(FindButton("Pay")) << "the next one costs again";
    app.TakeLog("");
    Press("Cancel");
    EXPECT_EQ(app.TakeLog("Show screen: "), "") << "and without paying no pack is shown";
}

TEST_F(StoreFlowTest, TheGiftComesBackAtMidnight)
{
    using namespace std::chrono;
    const auto midnight = sys_days(January / 2 / 2026);
    app.frames.SetUtcNow(midnight - minutes(1));
    Press("Store");
    const auto atTop = FindButton("Buy DailyGift");
    Press("360,900-360,800 0.5s");
    const auto place = FindButton("Buy DailyGift");
    EXPECT_NE(place, atTop);
    Press("Buy DailyGift");
    SkipReveal();
    EXPECT_EQ(app.Screens(), "HomeScreen StoreScreen");
    EXPECT_FALSE(FindButton("Buy DailyGift"));
    app.frames.SetUtcNow(midnight);
    app.Pass(1);
    EXPECT_EQ(FindButton("Buy DailyGift"), place) << "the list is where it was";

    // As if the player had claimed the gift on another device.
    Database database(app.folder.File("game") + "/players.db", k_backendSchema);
    database.Run("UPDATE players SET lastGift = ?", duration_cast<seconds>(midnight.time_since_epoch()).count());
    app.TakeLog("");
    Press("Buy DailyGift");
    EXPECT_EQ(app.TakeLog("Toast "), "messages.daily-gift-not-available");
    EXPECT_FALSE(FindButton("Buy DailyGift"));
}

} // namespace
} // namespace ZUB
