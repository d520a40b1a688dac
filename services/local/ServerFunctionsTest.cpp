#include "services/local/TestEconomy.h"
#include "services/local/TestFolder.h"
#include "services/local/TestPlayer.h"

#include <gtest/gtest.h>

using namespace ZUB;
using namespace std::chrono_literals;
using Json = TestPlayer::Json;

namespace
{

class ServerFunctionsTest : public testing::Test
{
protected:
    Json Win(int tokens = 0)
    {
        return player.Call(
            "BattleFinished", {{"ResultType", "Victory"}, {"OpponentTrophies", 0}, {"DailyTrainingProgress", tokens}});
    }
    Json Lose() { return player.Call("BattleFinished", {{"ResultType", "Defeat"}}); }

    std::string Training() { return player.Items("Training").at(0).itemInstanceId; }
    // Empty while the training hasn't been started.
    std::string CompletionTime() { return (*player.Items("Training").at(0).customData)["CompletionTime"]; }

    LocalServer server{":memory:", k_testEconomy};
    TestPlayer player{server};
};

} // namespace

TEST_F(ServerFunctionsTest, ANewPlayerCanFightAndTrainAtOnce)
{
    EXPECT_EQ(player.Balance("SC"), 100);
    EXPECT_EQ(player.Balance("HC"), 20);
    EXPECT_EQ(player.Items("Training").size(), 1u);
    EXPECT_EQ(player.Amount("Trainer"), 2);

    const auto loadout = Json::parse(player.ReadOnly("BattlerLoadoutData"));
    EXPECT_EQ(loadout["BasicStateSet"], "DefaultSet");
    std::set<std::string> owned;
    for (const auto& card : player.Items("Card"))
        owned.insert(card.itemId);
    EXPECT_EQ(owned.size(), 8u);
    EXPECT_EQ(loadout["Deck"].get<std::set<std::string>>(), owned);
}

TEST_F(ServerFunctionsTest, BattlesChangeTrophiesCoinsAndCounts)
{
    const auto lost = Lose();
    EXPECT_EQ(lost["ModifyUserTrophiesResult"], (Json{{"Trophies", 0}, {"TrophiesChange", 0}}));
    EXPECT_FALSE(lost.contains("ModifyUserVirtualCurrencyResult"));

    const auto won = Win();
    EXPECT_EQ(won["ModifyUserTrophiesResult"], (Json{{"Trophies", 32}, {"TrophiesChange", 32}}));
    EXPECT_EQ(
        won["ModifyUserVirtualCurrencyResult"],
        (Json{{"VirtualCurrency", "SC"}, {"Balance", 120}, {"BalanceChange", 20}}));
    EXPECT_EQ(won["SeasonPerformanceResult"], (Json{{"Win", 1}, {"Draw", 0}, {"Lose", 1}}));
    EXPECT_EQ(player.ReadOnly("Trophies"), "32");
    EXPECT_EQ(player.Amount("Trainer"), 3);
}

TEST_F(ServerFunctionsTest, WinsFillTheTrainingSlotsAndTheFourthIsLong)
{
    // Frees a slot each time, so that every win can give a training.
    std::vector<std::string> won;
    for (int i = 0; i < 4; ++i)
    {
        const auto answer = Win();
        for (const auto& item : answer["GrantItemsToUserResult"]["ItemGrantResults"])
        {
            EXPECT_TRUE(item.contains("CustomData") && item.contains("RemainingUses"));
            EXPECT_EQ(item["UsesIncrementedBy"], 1);
            if (item["ItemClass"] == "Training")
                won.push_back(item["ItemId"]);
        }
        if (i == 1)
            player.Call("CompleteTraining", {{"ItemInstanceId", Training()}, {"AccelerationHC", 6}});
    }
    EXPECT_EQ(won, (std::vector<std::string>{"TrainingShort", "TrainingShort", "TrainingShort", "TrainingLong"}));

    const auto full = Win();
    EXPECT_EQ(full["GrantItemsToUserResult"]["ItemGrantResults"].size(), 1u) << "no slot is free";
    EXPECT_EQ(full["ModifyUserVirtualCurrencyResult"]["BalanceChange"], 20 + 30) << "coins in the training's place";
    std::set<std::string> slots;
    for (const auto& training : player.Items("Training"))
        slots.insert((*training.customData).at("Slot"));
    EXPECT_EQ(slots, (std::set<std::string>{"0", "1", "2", "3"}));
}

TEST_F(ServerFunctionsTest, WhoWinsMoreThanHeHasPlacesForStillGetsLongTrainings)
{
    std::string won;
    for (int day = 0; day < 2; ++day)
    {
        for (int i = 0; i < 8; ++i)
            won += Win()["GrantItemsToUserResult"].dump();
        for (int i = 0; i < 3; ++i)
        {
            const auto training = Training();
            player.Call("StartTraining", {{"ItemInstanceId", training}});
            player.now += 8h;
            player.Call("CompleteTraining", {{"ItemInstanceId", training}});
        }
    }
    EXPECT_NE(won.find("TrainingLong"), std::string::npos);
}

TEST_F(ServerFunctionsTest, BattleTokensAreBounded)
{
    EXPECT_EQ(Win(100'000)["DailyTrainingProgress"], 600);
    EXPECT_EQ(Win(-50)["DailyTrainingProgress"], 600);
    EXPECT_EQ(Win(600)["DailyTrainingProgress"], 1000);
}

TEST_F(ServerFunctionsTest, TheBattleRewardComesOnceADayAndMayLagByOne)
{
    EXPECT_TRUE(player.IsRefused("CompleteDailyTraining")) << "too few tokens";

    // Each reward can be claimed up to a day early: so today's and tomorrow's are claimed now, but not a third.
    const char* const times[] = {"2026-01-02T10:00:00Z", "2026-01-03T10:00:00Z"};
    for (const char* time : times)
    {
        Win(600);
        Win(600);
        const auto answer = player.Call("CompleteDailyTraining");
        EXPECT_EQ(answer["DailyTrainingProgress"], 0);
        EXPECT_EQ(answer["DailyTrainingFullRechargeTime"], time);
    }
    EXPECT_EQ(player.Balance("SC"), 100 + 4 * 20 + 30 + 2 * 200) << "the fourth training had no place";
    EXPECT_EQ(player.Balance("HC"), 20 + 2 * 10);

    Win(600);
    Win(600);
    player.now += 24h - 1s;
    EXPECT_TRUE(player.IsRefused("CompleteDailyTraining"));
    player.now += 1s;
    EXPECT_FALSE(player.IsRefused("CompleteDailyTraining"));
}

TEST_F(ServerFunctionsTest, AnUpgradeTakesCopiesAndCoins)
{
    const Json first{{"ItemId", "AxeKick"}, {"CurrentLevel", 0}, {"Amount", 2}, {"Cost", 5}};
    EXPECT_TRUE(player.IsRefused("UpgradeCard", first)) << "one copy is too few";

    // Trains until there are two copies of this card, because trainings give random common cards.
    while (true)
    {
        const auto cards = player.Items("Card");
        const auto card = std::ranges::find(cards, "AxeKick", &ItemInstance::itemId);
        if (*card->remainingUses >= 2)
            break;
        Win();
        player.Call("StartTraining", {{"ItemInstanceId", Training()}});
        player.now += 8h;
        player.Call("CompleteTraining", {{"ItemInstanceId", Training()}});
    }
    const auto coins = player.Balance("SC");

    for (const auto& [key, value] : {std::pair("CurrentLevel", 1), {"Amount", 1}, {"Cost", 0}})
    {
        auto wrong = first;
        wrong[key] = value;
        EXPECT_TRUE(player.IsRefused("UpgradeCard", wrong)) << key;
    }

    const auto answer = player.Call("UpgradeCard", first);
    EXPECT_EQ(answer["VirtualCurrency"], "SC");
    EXPECT_EQ(answer["Balance"], coins - 5);
    EXPECT_EQ(answer["BalanceChange"], -5);
    EXPECT_EQ(answer["ItemId"], "AxeKick");
    EXPECT_EQ(answer["Data"], (Json{{"Level", "1"}, {"Spent", "2"}}));
    EXPECT_EQ(answer["XP"], 4);
    EXPECT_EQ(answer["XPChange"], 4);
    EXPECT_EQ(player.ReadOnly("XP"), "4");
}

TEST_F(ServerFunctionsTest, TheSameKeyGetsTheSameAnswerAndNoSecondEffect)
{
    const Json battle{{"IdempotencyKey", "key"}, {"ResultType", "Victory"}, {"DailyTrainingProgress", 10}};
    const auto answer = player.Call("BattleFinished", battle);
    EXPECT_EQ(player.Call("BattleFinished", battle), answer);
    EXPECT_EQ(player.Balance("SC"), 120);
    EXPECT_EQ(player.Amount("Training"), 2);

    EXPECT_NE(player.ErrorCode([&] { player.Call("ClaimDailyGift", {{"IdempotencyKey", "key"}}); }), 0);
    TestPlayer other(server, "another device");
    EXPECT_EQ(other.Call("ClaimDailyGift", {{"IdempotencyKey", "key"}})["ModifyUserVirtualCurrencyResults"].size(), 2u);

    for (int i = 0; i < 99; ++i)
        Lose();
    for (int i = 0; i < 200; ++i)
        player.Call("PurchaseItemWithRandomRewards", {{"ItemId", "EpicCardPack"}}); // must not evict the old answer
    EXPECT_EQ(player.Call("BattleFinished", battle), answer);
    Lose();
    EXPECT_NE(player.Call("BattleFinished", battle), answer) << "answers don't pile up for ever";
}

TEST_F(ServerFunctionsTest, ARefusalLeavesNoTrace)
{
    const Json gift{{"IdempotencyKey", "gift"}};
    player.Call("ClaimDailyGift");
    EXPECT_TRUE(player.IsRefused("ClaimDailyGift", gift));
    player.now += 24h;
    EXPECT_FALSE(player.IsRefused("ClaimDailyGift", gift)) << "the key must still be free";
}

TEST_F(ServerFunctionsTest, ATrainingTakesItsTimeAndUsesTrainers)
{
    const auto training = Training();
    const auto started = player.Call(
        "StartTraining", {{"ItemInstanceId", training}, {"TrainerItemId", "TrainerBeka"}, {"TrainerAmount", 2}});
    EXPECT_EQ(started["ItemInstanceId"], training);
    EXPECT_EQ(started["Data"]["CompletionTime"], "2026-01-01T11:00:00Z");
    EXPECT_EQ(started["ConsumeItemResult"]["RemainingUses"], 0);
    EXPECT_EQ(player.Amount("Trainer"), 0);

    player.now += 1h - 1s;
    EXPECT_EQ(player.Call("CompleteTraining", {{"ItemInstanceId", training}}), Json::object()) << "it just goes on";
    EXPECT_EQ(Training(), training);

    player.now += 1s;
    const auto completed = player.Call("CompleteTraining", {{"ItemInstanceId", training}});
    EXPECT_EQ(completed["ConsumeItemResult"]["ItemInstanceId"], training);
    EXPECT_FALSE(completed.contains("AccelerationModifyUserVirtualCurrencyResult"));
    EXPECT_TRUE(player.Items("Training").empty());

    int copies = 0;
    for (const auto& card : completed["GrantItemsToUserResult"]["ItemGrantResults"])
        copies += card["UsesIncrementedBy"].get<int>();
    EXPECT_TRUE(copies == 5 || copies == 10) << copies;
    EXPECT_EQ(player.Amount("Card"), 8 + copies);

    // The client doesn't check whether it still has the training, so a second tap must do no harm.
    EXPECT_EQ(player.Call("CompleteTraining", {{"ItemInstanceId", training}}), Json::object());
    EXPECT_EQ(player.Call("AccelerateTraining", {{"ItemInstanceId", training}}), (Json{{"AdsWatchedInSamePeriod", 0}}));
    EXPECT_EQ(player.Amount("Card"), 8 + copies);
}

TEST_F(ServerFunctionsTest, TrainersDoubleCardsAsOftenAsPromised)
{
    // Two trainers double the cards of two trainings out of three. With 600 trainings, chance makes this test fail once
    // in ten million runs.
    constexpr int k_tries = 600;
    int doubled = 0;
    for (int i = 0; i < k_tries; ++i)
    {
        TestPlayer someone(server, "device " + std::to_string(i));
        const auto training = someone.Items("Training").at(0).itemInstanceId;
        someone.Call(
            "CompleteTraining", {{"ItemInstanceId", training},
                                 {"TrainerItemId", "TrainerBeka"},
                                 {"TrainerAmount", 2},
                                 {"AccelerationHC", 6}});
        doubled += someone.Amount("Card") == 18;
    }
    EXPECT_NEAR(doubled, k_tries * 2 / 3, 62);
}

TEST_F(ServerFunctionsTest, AClockThatWasAheadHoldsNothingUp)
{
    const auto now = player.now;
    player.now += 24h * 365 * 10;
    player.Call("StartTraining", {{"ItemInstanceId", Training()}});
    Win(600);
    Win(600);
    player.Call("CompleteDailyTraining");

    player.now = now;
    TestPlayer(server).now = now; // signing in again corrects the end times
    Win(600);
    Win(600);
    EXPECT_EQ(player.ReadOnly("DailyTrainingFullRechargeTime"), "2026-01-03T10:00:00Z");
    EXPECT_EQ(CompletionTime(), "2026-01-01T11:00:00Z");
    player.now += 24h;
    player.Call("CompleteDailyTraining");
    EXPECT_EQ(player.Call("CompleteTraining", {{"ItemInstanceId", Training()}}).contains("ConsumeItemResult"), true);
}

TEST_F(ServerFunctionsTest, DropsBuyWhatIsLeftOfATraining)
{
    const auto complete = [&](int drops) {
        return player.Call("CompleteTraining", {{"ItemInstanceId", Training()}, {"AccelerationHC", drops}});
    };
    EXPECT_TRUE(complete(5).empty()) << "an hour costs 6";
    player.Call("StartTraining", {{"ItemInstanceId", Training()}});
    player.now += 50min - 1s; // 10 minutes and a second are left
    EXPECT_TRUE(complete(1).empty());
    const auto payment = complete(6)["AccelerationModifyUserVirtualCurrencyResult"];
    EXPECT_EQ(payment, (Json{{"VirtualCurrency", "HC"}, {"Balance", 18}, {"BalanceChange", -2}}));
}

TEST_F(ServerFunctionsTest, ThreeAdsADayShortenATraining)
{
    for (int i = 0; i < 4; ++i)
        Win(); // the last of these trainings takes longer, but isn't needed here
    player.Call("StartTraining", {{"ItemInstanceId", Training()}});
    const auto watch = [&] { return player.Call("AccelerateTraining", {{"ItemInstanceId", Training()}}); };

    const char* const ends[] = {"10:30:00Z", "10:00:00Z", "09:30:00Z", "09:30:00Z"};
    for (int i = 0; i < 4; ++i)
    {
        const auto answer = watch();
        EXPECT_EQ(answer["Data"]["CompletionTime"], std::string("2026-01-01T") + ends[i]);
        EXPECT_EQ(answer["AdsWatchedInSamePeriod"], std::min(i + 1, 3)) << "a fourth ad does nothing";
        EXPECT_EQ(answer["LastWatchedAdTime"], "2026-01-01T10:00:00Z");
    }
    player.now += 14h; // the next day in UTC
    EXPECT_EQ(watch()["AdsWatchedInSamePeriod"], 1);
}

TEST_F(ServerFunctionsTest, GiftsComeOnceADayAndTheCampaignOnce)
{
    EXPECT_EQ(player.Call("ClaimDailyGift")["LastDailyGiftClaimTime"], "2026-01-01T10:00:00Z");
    player.now += 14h - 1s;
    EXPECT_TRUE(player.IsRefused("ClaimDailyGift"));
    player.now += 1s;
    EXPECT_FALSE(player.IsRefused("ClaimDailyGift"));
    EXPECT_EQ(player.Balance("SC"), 200);
    EXPECT_EQ(player.Balance("HC"), 30);

    player.Call("ClaimDiscordCampaignRewards");
    EXPECT_EQ(player.Balance("HC"), 80);
    EXPECT_TRUE(Json::parse(player.ReadOnly("Campaigns"))["Discord"].contains("Claimed"));
    player.now += 24h * 400;
    EXPECT_TRUE(player.IsRefused("ClaimDiscordCampaignRewards"));
}

TEST_F(ServerFunctionsTest, ASpecialOfferHoldsTenEpicCards)
{
    const TestFolder folder;
    const ShopKey shop(folder.File("shop.key"));
    LocalServer server(":memory:", k_testEconomy, folder.File("shop.key"));
    TestPlayer player(server);
    const Json offer{{"ItemId", "EpicCardPack"}};
    EXPECT_EQ(player.Call("PurchaseItemWithRandomRewards", offer), Json::object()) << "it has to be paid for";
    const auto pay = [&](const std::string& orderId) {
        const auto receipt =
            Json{
                {"orderId", orderId},
                {"productId", "games.halvo.zub.specialoffer"},
                {"price", 115},
                {"currency", "XTS"}}
                .dump();
        player.Ask(ValidateGooglePlayPurchaseRequest{"XTS", 115, receipt, shop.Sign(receipt)});
    };
    pay("1");

    const auto answer = player.Call("PurchaseItemWithRandomRewards", offer);
    EXPECT_EQ(answer["PriceModifyUserVirtualCurrencyResult"]["VirtualCurrency"], "SO");
    EXPECT_EQ(answer["PriceModifyUserVirtualCurrencyResult"]["Balance"], 0);
    EXPECT_EQ(player.Amount("Card"), 18);
    const std::set<std::string> epic{"SpinKick",   "DynamicEntry", "GroundPound",   "PowerSmash",
                                     "VolleyShot", "ChargeShot",   "UppercutSlash", "ShieldBash"};
    for (const auto& card : answer["GrantItemsToUserResult"]["ItemGrantResults"])
        EXPECT_TRUE(epic.contains(card["ItemId"])) << card;

    pay("2"); // paid, but the client was killed before it opened the pack
    pay("3");
    player.Call("PurchaseItemWithRandomRewards", offer);
    EXPECT_EQ(player.Amount("Card"), 38);
    EXPECT_EQ(player.Balance("SO"), 0);
}

TEST_F(ServerFunctionsTest, TextsAreKeptAsTheyCameButNotWithoutBounds)
{
    const std::string text = "{ \"ReadyPlayerMeUrl\" :\"https://example.com/ä.glb\"}";
    player.Call("SetBattlerViewData", {{"value", text}});
    player.Call("SetBattlerLoadoutData", {{"value", "loadout"}});
    player.Call("StepTutorial0", {{"step", "1"}});
    EXPECT_NE(player.ErrorCode([&] { player.Call("SetBattlerViewData", {{"value", std::string(20'000, 'x')}}); }), 0);
    EXPECT_EQ(player.ReadOnly("BattlerViewData"), text);
    EXPECT_EQ(player.ReadOnly("BattlerLoadoutData"), "loadout");
    EXPECT_EQ(player.ReadOnly("Tutorial0Step"), "1");
}

TEST_F(ServerFunctionsTest, MalformedCallsAreErrorsOfTheirOwn)
{
    const std::pair<std::string, std::string> calls[] = {
        {"NoSuchFunction", "{}"},
        {"BattleFinished", "{"},
        {"BattleFinished", "[]"},
        {"BattleFinished", R"({"ResultType": "Victory"})"}, // without a key
        {"UpgradeCard", R"({"IdempotencyKey": "1", "CurrentLevel": 99999999999})"},
        {"ClaimDailyGift", R"({"IdempotencyKey": 7})"},
    };
    for (const auto& [function, parameter] : calls)
        EXPECT_EQ(
            player.ErrorCode([&] { player.Ask(ExecuteFunctionRequest{function, parameter}); }),
            static_cast<int>(BackendErrorCode::InvalidRequest))
            << function << " " << parameter;
}
