// Tests the player's actions with the real backend.
#include "metagame/TestGame.h"
#include "platform/base/JsonReader.h"
#include "services/local/TestFolder.h"

#include <gtest/gtest.h>

using namespace ZUB;
using namespace std::chrono;
using Json = nlohmann::ordered_json;

namespace
{

constexpr auto k_victory = BattleResult::ResultTypes::Victory;

class ZUBPlayFabApiTest : public testing::Test
{
protected:
    void Win(int tokens = 0) { game.Await(game.api->BattleFinished(k_victory, 0, tokens)); }

    // The training that a new account starts with.
    std::string Training() const { return game.inventory->GetTrainings().at(0); }
    OwnedTraining TrainingData() const { return game.inventory->GetTrainingData(Training()).value(); }

    // The last call's arguments, without the idempotency key.
    Json Arguments(const std::string& function) const
    {
        auto arguments = game.spy.Calls(function).back();
        EXPECT_EQ(arguments.begin().key(), "IdempotencyKey") << "comes first";
        arguments.erase("IdempotencyKey");
        return arguments;
    }

    TestGame game;
    const DateTime start = game.frames.UtcNow();
};

} // namespace

TEST_F(ZUBPlayFabApiTest, ABattleChangesWhatThePlayerHas)
{
    const auto result = game.Await(game.api->BattleFinished(k_victory, 40, 150));
    EXPECT_EQ(
        Arguments("BattleFinished").dump(),
        R"({"ResultType":"Victory","OpponentTrophies":40,"DailyTrainingProgress":150})");
    EXPECT_EQ(result.modifyUserTrophiesResult->trophiesChange, 32);
    EXPECT_EQ(game.player->GetTrophies(), 32);
    EXPECT_EQ(game.player->GetSoftCurrency(), 120);
    EXPECT_EQ(game.player->GetDailyTrainingProgress(), 150);
    EXPECT_EQ(game.inventory->GetTrainings().size(), 2);
    EXPECT_EQ(game.inventory->GetTrainerAmount("TrainerBeka"), 3);

    game.Await(game.api->BattleFinished(BattleResult::ResultTypes::Defeat, 40, 0));
    EXPECT_EQ(game.player->GetTrophies(), 0);
}

TEST_F(ZUBPlayFabApiTest, AnswersMayLackPartsAndNameAnyCurrency)
{
    const auto finish = [&](const char* answer) {
        game.spy.answers["BattleFinished"] = answer;
        Win();
    };
    finish(
        R"({"ModifyUserVirtualCurrencyResult": {"VirtualCurrency": "HC", "Balance": 7}, "DailyTrainingProgress": 9})");
    EXPECT_EQ(game.player->GetSoftCurrency(), 100) << "a reward in drops leaves the coins alone";
    EXPECT_EQ(game.player->GetHardCurrency(), 7);
    EXPECT_EQ(game.player->GetDailyTrainingProgress(), 9);
    for (const char* nothing : {"", "null"})
        finish(nothing);
    EXPECT_EQ(game.player->GetDailyTrainingProgress(), 9);
    finish("{}");
    EXPECT_EQ(game.player->GetDailyTrainingProgress(), 0);

    game.spy.answers["BattleFinished"] = "<html>";
    EXPECT_THROW(Win(), Platform::JsonError);
    EXPECT_EQ(game.Status(), ApiStatus::Error);
}

TEST_F(ZUBPlayFabApiTest, AnUpgradeShowsAllAtOnceAndTellsTheFormerXP)
{
    // Completes trainings until their rewards allow an upgrade.
    std::string card;
    while (card.empty())
    {
        Win();
        game.Await(game.api->StartTraining(Training(), "", 0));
        game.frames.SetUtcNow(game.frames.UtcNow() + 9h);
        game.Await(game.api->CompleteTraining(Training(), 0, "", 0));
        for (const char* common : {"AxeKick", "Flurry"})
            if (game.inventory->GetCardData(common)->AvailableAmount() >= 2)
                card = common;
    }
    const int coins = game.player->GetSoftCurrency();
    const int copies = game.inventory->GetCardData(card)->amount;

    // What a screen sees in each update of the dataflow graph.
    std::vector<std::tuple<int, int, int>> seen;
    const auto observable = game.scope->Resolve<IObservablePlayerData>();
    const auto cards = game.scope->Resolve<IObservablePlayerInventory>()->Cards();
    game.graph.Build([&](Propagator::NodeGroupComposer& composer) {
        composer.SmartFunctionNode([&](auto& subscriptions) {
            seen.emplace_back(
                GetValue(subscriptions, cards, card)->level, GetValue(subscriptions, observable->SoftCurrency()),
                GetValue(subscriptions, observable->XP()));
        });
    });
    game.Pass(0.1);

    EXPECT_EQ(game.Await(game.api->UpgradeCard(card, 0)), 0);
    game.Pass(0.1);
    EXPECT_EQ(seen, (std::vector<std::tuple<int, int, int>>{{0, coins, 0}, {1, coins - 5, 4}}));
    EXPECT_EQ(game.inventory->GetCardData(card), (OwnedCard{1, copies, 2}));

    game.spy.answers["UpgradeCard"] = R"({"ItemId": "AxeKick", "XP": 130, "XPChange": 30})";
    EXPECT_EQ(game.Await(game.api->UpgradeCard("AxeKick", 0)), 100);
    game.spy.answers["UpgradeCard"] = "null";
    EXPECT_THROW(game.Await(game.api->UpgradeCard("AxeKick", 0)), std::runtime_error);
    EXPECT_EQ(game.player->GetXP(), 130);
}

TEST_F(ZUBPlayFabApiTest, UpgradesThatDontExistAreNotAskedFor)
{
    const auto message = [&](const std::string& card, int level) {
        try
        {
            game.Await(game.api->UpgradeCard(card, level));
        }
        catch (const std::logic_error& error)
        {
            return std::string(error.what());
        }
        return std::string();
    };
    EXPECT_EQ(message("Sneeze", 0), "Sneeze not found");
    EXPECT_EQ(message("AxeKick", 12), "UpgradeCost for AxeKick from level 12 not found");
    EXPECT_EQ(game.spy.requests.size(), 0);
    EXPECT_EQ(game.Status(), ApiStatus::Idle);
}

TEST_F(ZUBPlayFabApiTest, NamesCanBeShown)
{
    const std::pair<std::string, bool> cases[] = {
        {"Al", false},
        {"Ali", true},
        {std::string(25, 'a'), true},
        {std::string(26, 'a'), false},
        {"äö", false},
        {"äöü", true},
        {"🥊", false},
        {"🥊🥊", true}, // two UTF-16 code units each
        {"愛愛愛愛愛愛愛愛愛愛愛愛愛愛愛愛愛愛愛愛愛愛愛愛愛", true},
        {"Nguye\u0302\u0303n", true},
        {"Z\u0301\u0302\u0303\u0304\u0305oe", false}, // the stacked accents would overlap the line above
        {"   ", false},
        {"\u3164\u200B\u00A0\u2003", false},
        {"Ada\nwins", false},
        {"Ada\u2028wins", false},
    };
    for (const auto& [name, isValid] : cases)
    {
        game.spy.requests.clear();
        game.Await(game.api->ChangeName(name));
        game.Pass(0.1);
        EXPECT_EQ(game.spy.requests.size(), isValid) << name;
        EXPECT_EQ(game.player->GetDisplayName() == name, isValid) << name;
    }
}

TEST_F(ZUBPlayFabApiTest, ALoadoutIsSavedWhenItChanged)
{
    auto deck = *game.player->GetDeck();
    game.Await(game.api->SetDeck(deck));
    game.Await(game.api->SetBasicStateSet("DefaultSet"));
    EXPECT_EQ(game.spy.requests.size(), 0);

    std::swap(deck[0], deck[1]);
    game.Await(game.api->SetDeck(deck));
    EXPECT_EQ(*game.player->GetDeck(), deck);
    game.Await(game.api->SetBasicStateSet("MixedStarterSet"));
    game.Pass(0.1);
    const auto saved = Json::parse(game.spy.Calls("SetBattlerLoadoutData").at(1)["value"].get<std::string>());
    EXPECT_EQ(saved, (Json{{"BasicStateSet", "MixedStarterSet"}, {"Deck", deck}}));
}

TEST_F(ZUBPlayFabApiTest, AnAvatarIsSavedWithItsPicture)
{
    game.Await(game.api->SetBattlerViewData("https://avatars/a.glb"));
    EXPECT_EQ(game.player->GetReadyPlayerMeUrl(), "https://avatars/a.glb");
    game.Pass(0.1);
    EXPECT_EQ(game.spy.Calls("SetBattlerViewData").at(0)["value"], R"({"ReadyPlayerMeUrl":"https://avatars/a.glb"})");
    EXPECT_EQ(game.spy.All<UpdateAvatarUrlRequest>().at(0).imageUrl, "https://avatars/a.png");

    game.Await(game.api->SetBattlerViewData(std::nullopt));
    game.Pass(0.1);
    EXPECT_EQ(game.spy.All<UpdateAvatarUrlRequest>().size(), 1);
    game.Await(game.api->GetFullPlayerInfo());
    EXPECT_FALSE(game.player->GetReadyPlayerMeUrl());
}

TEST_F(ZUBPlayFabApiTest, CoinsAreBoughtForDrops)
{
    game.Await(game.api->PurchaseItem("Coins", "CoinsPack", "HC", 20));
    EXPECT_EQ(game.player->GetHardCurrency(), 0);
    EXPECT_EQ(game.player->GetSoftCurrency(), 300);
    game.Await(game.api->ClaimDiscordCampaignRewards());
    game.Await(game.api->PurchaseItem("Coins", "CoinsPack", "HC", 20));
    EXPECT_EQ(game.player->GetSoftCurrency(), 500) << "and each time";
}

TEST_F(ZUBPlayFabApiTest, APurchaseWhoseAnswerWasLostIsPaidOnce)
{
    game.Await(game.api->ClaimDailyGift());
    game.Await(game.api->ClaimDiscordCampaignRewards());
    game.connection.LoseAnswers();
    game.Await(game.api->PurchaseItem("Coins", "CoinsPack", "HC", 20));
    EXPECT_EQ(game.spy.All<PurchaseItemRequest>().size(), 2);
    EXPECT_EQ(game.player->GetHardCurrency(), 55);
    EXPECT_EQ(game.player->GetSoftCurrency(), 350);
}

TEST_F(ZUBPlayFabApiTest, RandomRewardsArePaidInTheirOwnCurrency)
{
    game.spy.answers["PurchaseItemWithRandomRewards"] = R"({
        "PriceModifyUserVirtualCurrencyResult": {"VirtualCurrency": "SO", "Balance": 1},
        "GrantItemsToUserResult": {"ItemGrantResults": [{"ItemClass": "Card", "ItemId": "ShieldBash", "RemainingUses": 10}]}
    })";
    game.Await(game.api->PurchaseItemWithRandomRewards("EpicCardPack"));
    EXPECT_EQ(game.player->GetSoftCurrency(), 100);
    EXPECT_EQ(game.player->GetHardCurrency(), 20);
    EXPECT_EQ(game.inventory->GetCardData("ShieldBash")->amount, 10);
}

TEST_F(ZUBPlayFabApiTest, GiftsAreNotedWhenTheyAreClaimed)
{
    game.Await(game.api->ClaimDailyGift());
    EXPECT_EQ(game.player->GetLastDailyGiftClaimTime(), floor<seconds>(game.frames.UtcNow()));
    game.Await(game.api->ClaimDiscordCampaignRewards());
    EXPECT_TRUE(game.player->GetDiscordCampaignClaimed());
    EXPECT_EQ(game.player->GetHardCurrency(), 75);
}

TEST_F(ZUBPlayFabApiTest, ATrainingRunsFromTheCallOn)
{
    setenv("TZ", "Asia/Tokyo", 1);
    tzset();
    const auto now = game.frames.UtcNow();
    game.Await(game.api->StartTraining(Training(), "TrainerBeka", 2));
    EXPECT_EQ(TrainingData().completionTime, now + 3600s);
    EXPECT_EQ(TrainingData().trainerId, "TrainerBeka");
    EXPECT_EQ(game.inventory->GetTrainerAmount("TrainerBeka"), 0);
    EXPECT_EQ(
        Arguments("StartTraining").dump(),
        Json({{"ItemInstanceId", Training()}, {"TrainerItemId", "TrainerBeka"}, {"TrainerAmount", 2}}).dump());
    game.Pass(0.1);
    EXPECT_EQ(TrainingData().completionTime, floor<seconds>(now) + 3600s) << "as the backend has it";
    EXPECT_EQ(game.Status(), ApiStatus::Idle);
    unsetenv("TZ");
    tzset();
}

TEST_F(ZUBPlayFabApiTest, ARefusedTrainingIsTakenBack)
{
    game.connection.Refuse({BackendErrorCode::NoConnection, "offline"});
    game.api->StartTraining(Training(), "TrainerBeka", 1).Forget();
    game.Pass(0.5);
    EXPECT_TRUE(TrainingData().completionTime) << "it may still succeed";
    game.connection.Refuse({BackendErrorCode::Refused, "no"});
    game.Pass(1);
    EXPECT_FALSE(TrainingData().completionTime);
    EXPECT_FALSE(TrainingData().trainerId);
    EXPECT_EQ(game.inventory->GetTrainerAmount("TrainerBeka"), 2);
}

TEST_F(ZUBPlayFabApiTest, TrainingsThatCantStartChangeNothing)
{
    EXPECT_THROW((void)game.api->StartTraining("unknown", "TrainerBeka", 1), std::logic_error);
    EXPECT_THROW((void)game.api->StartTraining(Training(), "TrainerBeka", 3), std::logic_error);
    GrantedItemInstance retired;
    retired.itemClass = "Training";
    retired.itemId = "TrainingOfLastYear";
    retired.itemInstanceId = "retired";
    game.inventory->UpdateInventory({retired});
    EXPECT_THROW((void)game.api->StartTraining("retired", "TrainerBeka", 1), std::out_of_range);
    EXPECT_EQ(game.inventory->GetTrainerAmount("TrainerBeka"), 2);
    EXPECT_EQ(game.spy.requests.size(), 0);
}

TEST_F(ZUBPlayFabApiTest, ATrainingEndsEarlierForAnAdAndAtOnceForDrops)
{
    game.Await(game.api->StartTraining(Training(), "", 0));
    game.Await(game.api->AccelerateTraining(Training()));
    EXPECT_EQ(TrainingData().completionTime, floor<seconds>(start) + 1800s);
    EXPECT_EQ(game.scope->Resolve<IObservablePlayerData>()->AdsWatchedInSamePeriod()->GetSilently(), 1);

    const auto training = Training();
    const auto rewards = game.Await(game.api->CompleteTraining(training, 3, "", 0)).ToRewards();
    EXPECT_EQ(Arguments("CompleteTraining").dump(), Json({{"ItemInstanceId", training}, {"AccelerationHC", 3}}).dump());
    EXPECT_GE(rewards.size(), 2) << "common and rare cards";
    EXPECT_EQ(game.player->GetHardCurrency(), 17);
    EXPECT_EQ(game.inventory->GetTrainings().size(), 0);
}

TEST_F(ZUBPlayFabApiTest, ATrainingCanEndBeforeItsStart)
{
    const auto training = Training();
    game.Await(game.api->CompleteTraining(training, 6, "TrainerBeka", 2));
    EXPECT_EQ(
        Arguments("CompleteTraining").dump(), Json({{"ItemInstanceId", training},
                                                    {"TrainerItemId", "TrainerBeka"},
                                                    {"TrainerAmount", 2},
                                                    {"AccelerationHC", 6}})
                                                  .dump());
    EXPECT_EQ(game.inventory->GetTrainerAmount("TrainerBeka"), 0);
    EXPECT_EQ(game.player->GetHardCurrency(), 14);
}

TEST_F(ZUBPlayFabApiTest, BattleTokensBecomeAReward)
{
    Win(600);
    Win(600);
    EXPECT_EQ(game.player->GetDailyTrainingProgress(), 1000);
    game.Await(game.api->CompleteDailyTraining());
    EXPECT_EQ(game.player->GetDailyTrainingProgress(), 0);
    EXPECT_EQ(game.player->GetSoftCurrency(), 340);
    EXPECT_EQ(game.player->GetDailyTrainingFullRechargeTime(), floor<seconds>(game.frames.UtcNow()) + 24h);
}

TEST_F(ZUBPlayFabApiTest, FriendsAreAddedAndRemovedOnce)
{
    BackendClient friendsClient(game.backend, game.frames);
    game.Await(friendsClient.Call(LoginWithCustomIDRequest{"the friend's device"}));
    const auto id = friendsClient.PlayerId();
    EXPECT_TRUE(game.Await(game.api->AddFriend(id)));
    EXPECT_TRUE(game.Await(game.api->AddFriend(id)));
    EXPECT_FALSE(game.Await(game.api->AddFriend("nobody")));
    game.Await(game.api->RemoveFriend(id));
    game.Await(game.api->RemoveFriend(id));
    EXPECT_EQ(game.Status(), ApiStatus::Idle) << "the queue goes on";
}

TEST_F(ZUBPlayFabApiTest, TheTutorialCountsAsDoneBeforeTheBackendKnows)
{
    game.connection.Refuse({BackendErrorCode::Refused, "no"});
    const auto step = game.api->StepTutorial(1);
    EXPECT_TRUE(game.player->GetTutorialComplete());
    EXPECT_EQ(game.spy.Calls("StepTutorial0").at(0).dump(), R"({"step":"1"})");
    game.Pass(0.1);
    EXPECT_TRUE(step.IsFailed());
}

TEST(PlayingOnTest, TheNextGameFindsWhatWasAnswered)
{
    const TestFolder folder;
    {
        TestGame game(folder.File("players.db"));
        game.Await(game.api->BattleFinished(k_victory, 0, 100));
        game.Await(game.api->StartTraining(game.inventory->GetTrainings()[0], "TrainerBeka", 1));
        game.Await(game.api->StepTutorial(1));
    }
    TestGame game(folder.File("players.db"));
    EXPECT_EQ(game.player->GetTrophies(), 32);
    EXPECT_EQ(game.player->GetSoftCurrency(), 120);
    EXPECT_EQ(game.player->GetDailyTrainingProgress(), 100);
    EXPECT_EQ(game.inventory->GetTrainings().size(), 2);
    EXPECT_EQ(game.inventory->GetTrainerAmount("TrainerBeka"), 2);
    EXPECT_TRUE(game.player->GetTutorialComplete());
}
