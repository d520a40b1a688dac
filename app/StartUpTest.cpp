#include "app/TestApp.h"
#include "framework/messaging/DialogMessages.h"
#include "framework/messaging/LoadoutMessages.h"
#include "framework/messaging/MenuMessages.h"
#include "framework/screens/DialogViewData.h"
#include "framework/screens/FriendChallenges.h"
#include "framework/screens/ProductDefinition.h"
#include "metagame/IFriendsSystem.h"
#include "metagame/ILeaderboardsSystem.h"
#include "metagame/IPlayerData.h"
#include "metagame/IProductDataProvider.h"
#include "metagame/IZUBApi.h"
#include "platform/base/File.h"
#include "platform/reactive/Subject.h"
#include "services/GameServices.h"
#include "views/framework/ViewPriorityInterval.h"

#include <gmock/gmock.h>

#include <filesystem>

namespace ZUB
{
namespace
{

class StartUpTest : public testing::Test
{
protected:
    TestApp app;
};

TEST_F(StartUpTest, NewPlayersComeHomeAndAreOfferedTheTutorialOnce)
{
    app.Open();
    app.Pass(3);
    EXPECT_EQ(
        app.TakeLog("Show screen: "),
        "InitializeAppScreen LoginScreen LoadPlayerDataScreen InitializeAppScreen LoadPlayerDataScreen HomeScreen "
        "OptionsDialogScreen");
    app.Press("Reject");
    EXPECT_EQ(app.Screens(), "HomeScreen");
    const auto avatar = app.Find<IPlayerData>()->GetReadyPlayerMeUrl();

    app.Open();
    app.Pass(3);
    EXPECT_EQ(app.Screens(), "HomeScreen");
    EXPECT_EQ(app.Find<IPlayerData>()->GetReadyPlayerMeUrl(), avatar) << "the same player";
}

TEST_F(StartUpTest, ModelsRunAfterThoseOfTheScopesAbove)
{
    const auto start = [this] { return app.Find<Propagator::PriorityInterval>()->Start(); };
    app.Open();
    const auto ofSignIn = start();
    EXPECT_GT(ofSignIn, PriorityBands::scopes.Start());
    app.Pass(3);
    app.Press("Reject");
    EXPECT_GT(start(), ofSignIn);
    EXPECT_LT(start(), PriorityBands::scopes.End());
}

struct NoGameServices final : IGameServices
{
    bool IsAuthenticated() const override { return false; }
    std::string LocalPlayerId() const override { return ""; }
    void Authenticate() override { events.OnNext({GameServicesStatus::NotAvailable, "", "no network"}); }
    Platform::IStream<GameServicesEvent>& StatusChanged() override { return events; }
    Platform::Task<GameServicesCredentials> LoadServerCredentials() override { throw std::runtime_error("no network"); }

    Platform::Subject<GameServicesEvent> events;
};

TEST_F(StartUpTest, WithoutGameServicesTheDeviceSignsIn)
{
    app.Open();
    app.Pass(3);
    app.game->Root().Resolve<Platform::IPreferences>()->SetInt("PlayFabAuthType", 4);
    app.Pass(1);
    EXPECT_EQ(
        Platform::OpenPreferences(app.folder.File("game/devices/default/preferences.json"))->GetInt("PlayFabAuthType"),
        4)
        << "even if the game is killed now";

    app.registrations = [](Platform::ScopeBuilder& builder) { builder.Register<NoGameServices>().As<IGameServices>(); };
    app.Open();
    app.Pass(3);
    EXPECT_EQ(app.Screens(), "InitializeAppScreen LoginScreen OptionsDialogScreen");
    app.Press("Accept");
    EXPECT_EQ(app.Screens(), "InitializeAppScreen LoginScreen OptionsDialogScreen") << "tried again, in vain";
    app.Press("Reject");
    EXPECT_EQ(app.Screens(), "HomeScreen");
    EXPECT_EQ(app.game->Root().Resolve<Platform::IPreferences>()->GetInt("PlayFabAuthType"), 0);
}

TEST_F(StartUpTest, ABackendThatCantOpenIsTriedAgain)
{
    const auto database = app.folder.File("game/players.db");
    std::filesystem::create_directories(database); // a folder in place of the file
    app.Open();
    app.Pass(3);
    app.Publish(CancelMessage{});
    EXPECT_EQ(app.Screens(), "InitializeAppScreen LoginScreen OptionsDialogScreen");
    EXPECT_EQ(app.Find<DialogViewData>()->id, "StorageFailedDialog") << "there is no connection to blame";
    EXPECT_THAT(app.TakeLog("The backend can't open "), testing::HasSubstr(database));

    std::filesystem::remove(database);
    app.Press("Accept");
    app.Pass(3);
    EXPECT_EQ(app.Screens(), "HomeScreen OptionsDialogScreen");
}

TEST_F(StartUpTest, AtHomeTheRankingTheFriendsAndThePricesAreKnown)
{
    app.Open();
    app.Pass(3);
    EXPECT_EQ(app.Find<IObservableLeaderboardsSystem>()->LocalPlayerPosition()->GetSilently(), 41);
    EXPECT_EQ(app.Find<IObservableFriendsSystem>()->Friends()->GetSilently()->size(), 0u);
    EXPECT_FALSE(app.Find<IObservableChallengePending>()->HasChallengePending()->GetSilently());
    EXPECT_EQ(
        app.Find<IProductDataProvider>()->GetPrice(IAPProductDefinition("games.halvo.zub.drops1")).localizedPrice,
        "XTS 0.99");
}

TEST_F(StartUpTest, WhoLeavesIsSavedFirst)
{
    app.Open();
    app.Pass(3);
    app.Press("Reject");
    EXPECT_FALSE(app.game->IsSaving());
    (void)app.Find<IZUBGameApi>()->ChangeName("Ada");
    EXPECT_TRUE(app.game->IsSaving());
    app.Pass(1);
    EXPECT_FALSE(app.game->IsSaving());
}

TEST_F(StartUpTest, ANewNameIsKnownEverywhereAndTheNextTime)
{
    app.Open();
    app.Pass(3);
    app.Press("Reject");
    app.Publish(OpenSettingsMessage{});
    app.Publish(ChangeNameMessage{"Zoë"});
    app.Publish(ChangeNameMessage{""}); // a second tap sends this, because the first has emptied the text field
    EXPECT_EQ(app.TakeLog("Toast "), "");
    app.Publish(ChangeNameMessage{"Jo"}); // too short
    EXPECT_EQ(app.TakeLog("Toast "), "messages.name-not-allowed");
    EXPECT_EQ(app.Find<IPlayerData>()->GetDisplayName(), "Zoë");

    app.Open();
    app.Pass(3);
    EXPECT_EQ(app.Find<IPlayerData>()->GetDisplayName(), "Zoë");
    app.Publish(OpenRankingsMessage{});
    app.Pass(1);
    const std::string id = app.Find<BackendClient>()->PlayerId();
    EXPECT_EQ(app.Find<IObservableLeaderboardsSystem>()->PlayerInfos()->GetSilently(id).filteredDisplayName, "Zoë");
}

TEST_F(StartUpTest, SettingsHoldOnEveryServerAndAccountsOnTheirOwn)
{
    const auto preferences = [this] { return app.game->Root().Resolve<Platform::IPreferences>(); };
    app.Open();
    preferences()->SetText("SelectedLocale", "de");
    preferences()->SetInt("PlayFabAuthType", 4);
    app.server = ServerAddress("nowhere.invalid");
    app.Open();
    EXPECT_EQ(preferences()->GetText("SelectedLocale"), "de");
    EXPECT_FALSE(preferences()->Has("PlayFabAuthType"));
    preferences()->SetText("SelectedLocale", "en");
    preferences()->SetInt("PlayFabAuthType", 3);
    app.server.reset();
    app.Open();
    EXPECT_EQ(preferences()->GetText("SelectedLocale"), "en");
    EXPECT_EQ(preferences()->GetInt("PlayFabAuthType"), 4);
}

// Earlier versions kept the settings in each server's file, too.
TEST_F(StartUpTest, SettingsOfEarlierVersionsAreKept)
{
    const std::string device = app.folder.File("game/devices/default/preferences.json");
    const std::string server = app.folder.File("game/devices/default/servers/nowhere.invalid 9000/preferences.json");
    const auto setTime = [](const std::string& path, int minute) {
        std::filesystem::last_write_time(path, std::filesystem::file_time_type() + std::chrono::minutes(minute));
    };
    app.server = ServerAddress("nowhere.invalid");
    for (const bool isServerNewer : {false, true})
    {
        Platform::WriteFile(device, R"({"SelectedLocale": "de", "PlayFabAuthType": 4})");
        Platform::WriteFile(server, R"({"SelectedLocale": "en", "MusicVolume": 30, "PlayFabAuthType": 3})");
        setTime(device, 1);
        setTime(server, isServerNewer ? 2 : 0);
        app.Open();
        app.Close();
        const auto settings = Platform::OpenPreferences(device);
        EXPECT_EQ(settings->GetText("SelectedLocale"), isServerNewer ? "en" : "de");
        EXPECT_EQ(settings->GetInt("MusicVolume"), 30);
        EXPECT_EQ(settings->GetInt("PlayFabAuthType"), 4);
        EXPECT_FALSE(Platform::OpenPreferences(server)->Has("SelectedLocale")) << "or a later default would be undone";
        EXPECT_EQ(Platform::OpenPreferences(server)->GetInt("PlayFabAuthType"), 3);
    }
}

TEST_F(StartUpTest, ADamagedIdentityIsNoNewPlayer)
{
    Platform::WriteFile(app.folder.File("game/devices/default/identity"), "damaged");
    app.Open();
    app.Pass(1);
    EXPECT_EQ(app.Find<DialogViewData>()->id, "StorageFailedDialog");
    EXPECT_THAT(app.TakeLog("The identity can't be used: "), testing::HasSubstr("devices/default/identity"));
}

TEST_F(StartUpTest, DamagedKeysLockNobodyOut)
{
    app.Open();
    app.Pass(3);
    const std::string id = app.Find<BackendClient>()->PlayerId();
    app.Close();
    for (const char* file : {"game/shop.key", "game/devices/default/identity"})
        Platform::WriteFile(app.folder.File(file), "damaged");
    app.Open();
    app.Pass(3);
    ASSERT_EQ(app.Screens(), "HomeScreen");
    EXPECT_EQ(app.Find<BackendClient>()->PlayerId(), id);
    EXPECT_EQ(
        app.Find<IProductDataProvider>()->GetPrice(IAPProductDefinition("games.halvo.zub.drops1")).localizedPrice,
        "XTS 0.99");
}

TEST_F(StartUpTest, WhatIsntThereYetLeavesThePlayerAtHome)
{
    app.Open();
    app.Pass(3);
    app.Press("Reject");
    app.TakeLog("");
    app.Publish(SetActiveDeckSlotMessage{1});
    EXPECT_EQ(app.TakeLog("Event "), R"(player_feature_not_available_yet {"Feature":"Deck Slot"})");
    EXPECT_EQ(app.Screens(), "HomeScreen");
}

} // namespace
} // namespace ZUB
