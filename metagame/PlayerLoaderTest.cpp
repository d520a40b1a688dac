#include "metagame/PlayFabErrorException.h"
#include "metagame/PlayFabPlayerStore.h"
#include "metagame/TestGame.h"

#include <gtest/gtest.h>

using namespace ZUB;
using Texts = std::map<std::string, std::string>;

namespace
{

class PlayerLoaderTest : public testing::Test
{
protected:
    // Loads the player as if the backend kept these values.
    void Load(const Texts& readOnlyData)
    {
        game.spy.changePlayer = [=](auto& player) { player->readOnlyData = readOnlyData; };
        game.Await(game.api->GetFullPlayerInfo());
    }

    TestGame game;
};

} // namespace

TEST_F(PlayerLoaderTest, ADeckHasEightOwnedCards)
{
    const std::pair<const char*, std::vector<std::string>> cases[] = {
        {R"(["AxeKick", "ShieldBash", "Flurry"])", {"AxeKick", "", "Flurry", "", "", "", "", ""}},
        {R"(["AxeKick", "AxeKick", "AxeKick", "", "AxeKick", "AxeKick", "AxeKick", "SpinKick", "Flurry", "Flurry"])",
         {"AxeKick", "AxeKick", "AxeKick", "", "AxeKick", "AxeKick", "AxeKick", "SpinKick"}},
        {"null", {"", "", "", "", "", "", "", ""}},
    };
    for (const auto& [stored, deck] : cases)
    {
        Load({{"BattlerLoadoutData", std::string(R"({"BasicStateSet": "", "Deck": )") + stored + "}"}});
        EXPECT_EQ(*game.player->GetDeck(), deck) << stored;
        EXPECT_EQ(game.player->GetBasicStateSet(), "DefaultSet");
    }
    Load({});
    EXPECT_EQ(game.player->GetDeck()->size(), 0);
    EXPECT_FALSE(game.player->GetBasicStateSet());
}

TEST_F(PlayerLoaderTest, SomeValuesCountByTheirPresence)
{
    Load({{"IsDebug", "false"}, {"Tutorial0Step", ""}, {"Campaigns", R"({"Discord": {"Claimed": false}})"}});
    EXPECT_TRUE(game.player->GetIsDebug());
    EXPECT_FALSE(game.player->GetTutorialComplete());
    EXPECT_TRUE(game.player->GetDiscordCampaignClaimed());
    EXPECT_EQ(
        game.log.Texts(Platform::Log::Level::Warning), std::vector<std::string>{R"({"Discord": {"Claimed": false}})"});
    Load({{"Campaigns", R"({"Discord": {}})"}});
    EXPECT_FALSE(game.player->GetIsDebug());
    EXPECT_FALSE(game.player->GetDiscordCampaignClaimed());
}

TEST_F(PlayerLoaderTest, WhatCantBeReadCountsAsAbsent)
{
    for (const std::string text : {"{", "[]", R"({"BasicStateSet": 5, "Discord": 5, "Deck": 5})"})
    {
        Load({{"BattlerLoadoutData", text}, {"Campaigns", text}, {"XP", "7"}});
        EXPECT_FALSE(game.player->GetBasicStateSet()) << text;
        EXPECT_EQ(game.player->GetDeck()->size(), 0);
        EXPECT_FALSE(game.player->GetDiscordCampaignClaimed());
        EXPECT_EQ(game.player->GetXP(), 7);
    }
}

TEST_F(PlayerLoaderTest, AnAvatarThatCantBeReadIsNone)
{
    Load({{"BattlerViewData", R"({"ReadyPlayerMeUrl": "https://avatars/a.glb"})"}});
    EXPECT_EQ(game.player->GetReadyPlayerMeUrl(), "https://avatars/a.glb");
    for (const char* text : {"https://avatars/a.glb", "{}", "null", ""})
    {
        Load({{"BattlerViewData", text}});
        EXPECT_FALSE(game.player->GetReadyPlayerMeUrl()) << text;
    }
}

TEST_F(PlayerLoaderTest, DatesCountTogetherWithTheirNumbers)
{
    const auto player = game.scope->Resolve<IObservablePlayerData>();
    const std::string date = "2025-12-31T10:00:00Z";
    Load({{"LastWatchedAdTime", date}, {"DailyTrainingFullRechargeTime", date}, {"DailyTrainingProgress", "abc"}});
    const auto now = game.frames.UtcNow();
    EXPECT_GT(player->LastWatchedAdTime()->GetSilently(), ReadDate(date));
    EXPECT_LE(player->LastWatchedAdTime()->GetSilently(), now);
    EXPECT_GT(game.player->GetDailyTrainingFullRechargeTime(), ReadDate(date));

    Load({{"LastWatchedAdTime", date}, {"AdsWatchedInSamePeriod", "2"}, {"LastDailyGiftClaimTime", date}});
    EXPECT_EQ(player->LastWatchedAdTime()->GetSilently(), ReadDate(date));
    EXPECT_EQ(player->AdsWatchedInSamePeriod()->GetSilently(), 2);
    EXPECT_EQ(game.player->GetLastDailyGiftClaimTime(), ReadDate(date));
}

TEST_F(PlayerLoaderTest, EachStoreIsAskedForOnce)
{
    game.spy.changePlayer = [](auto& player) {
        (*player->titleData)["MainStoreDefinition"] = R"({"Sections": [
            {"StoreSectionId": "A", "Style": "Simple", "ItemProviders": [{"Type": "PlayFab", "StoreId": "Drops"}]},
            {"StoreSectionId": "B", "Style": "Simple", "ItemProviders": [
                {"Type": "DailyGift"}, {"Type": "PlayFab", "StoreId": "Coins"}, {"Type": "PlayFab", "StoreId": "Drops"}]}
        ]})";
    };
    game.Await(game.api->GetFullPlayerInfo());
    std::string stores;
    for (const auto& request : game.spy.All<GetStoreItemsRequest>())
        stores += request.storeId + " ";
    EXPECT_EQ(stores, "Drops Coins ");
    const auto store = game.scope->Resolve<IObservablePlayerStore>()->StoreDefinition()->GetSilently();
    EXPECT_EQ(store->Sections().at(1)->Contents().size(), 3 + 1 + 6);
}

TEST_F(PlayerLoaderTest, WithoutAStoreThePlayerIsLoadedAndTheLoadFails)
{
    for (const char* definition : {"", "{"})
    {
        game.player->LoadVirtualCurrencies(0, 0);
        game.spy.changePlayer = [=](auto& player) {
            player->titleData->erase("MainStoreDefinition");
            if (*definition)
                (*player->titleData)["MainStoreDefinition"] = definition;
        };
        EXPECT_THROW(game.Await(game.api->GetFullPlayerInfo()), std::runtime_error);
        EXPECT_EQ(game.player->GetSoftCurrency(), 100);
    }
    const auto errors = game.log.Texts(Platform::Log::Level::Error);
    ASSERT_EQ(errors.size(), 1);
    EXPECT_TRUE(errors[0].starts_with("Failed to parse MainStoreDefinition: "));
    EXPECT_EQ(game.Status(), ApiStatus::Idle) << "loading has nothing to do with saving";
}

TEST_F(PlayerLoaderTest, APlayerOfWhomNothingIsKnownHasNothing)
{
    game.spy.changePlayer = [](auto& player) { player.reset(); };
    EXPECT_THROW(game.Await(game.api->GetFullPlayerInfo()), std::runtime_error) << "there is no store";
    EXPECT_EQ(game.player->GetDisplayName(), "");
    EXPECT_EQ(game.player->GetSoftCurrency(), 0);
    EXPECT_EQ(game.player->GetDeck()->size(), 0);
    EXPECT_EQ(game.inventory->GetTrainings().size(), 0);
}

TEST_F(PlayerLoaderTest, AStoresErrorIsItsMessage)
{
    game.spy.changePlayer = [](auto& player) {
        (*player->titleData)["MainStoreDefinition"] = R"({"Sections": [
            {"StoreSectionId": "A", "Style": "Simple", "ItemProviders": [{"Type": "PlayFab", "StoreId": "Closed"}]}]})";
    };
    try
    {
        game.Await(game.api->GetFullPlayerInfo());
        FAIL();
    }
    catch (const PlayFabErrorException&)
    {
        FAIL() << "it counts as a plain error";
    }
    catch (const std::runtime_error& error)
    {
        EXPECT_STREQ(error.what(), "There is no store Closed");
    }
}

TEST_F(PlayerLoaderTest, AnErrorEndsTheLoadAtOnce)
{
    game.connection.Refuse({BackendErrorCode::NoConnection, "offline"});
    EXPECT_THROW(game.Await(game.api->GetFullPlayerInfo()), PlayFabErrorException);
    EXPECT_EQ(game.spy.requests.size(), 1);
}
