#include "platform/base/LogCapture.h"
#include "platform/base/Preferences.h"
#include "platform/frame/FrameLoop.h"
#include "platform/reactive/Subject.h"
#include "player/accounts/AuthConfig.h"
#include "player/accounts/BackendLinks.h"
#include "player/accounts/BackendLogins.h"
#include "player/accounts/CredentialProviders.h"
#include "services/BackendClient.h"
#include "services/GameServices.h"
#include "services/local/LocalBackend.h"
#include "services/local/TestEconomy.h"
#include "services/SocialLogin.h"

#include <gmock/gmock.h>

namespace ZUB
{
namespace
{

using testing::HasSubstr;

struct GameServices final : IGameServices
{
    bool IsAuthenticated() const override { return isAuthenticated; }
    std::string LocalPlayerId() const override { return isAuthenticated ? "player" : ""; }
    void Authenticate() override { requests++; }
    Platform::IStream<GameServicesEvent>& StatusChanged() override { return events; }
    Platform::Task<GameServicesCredentials> LoadServerCredentials() override
    {
        GameServicesCredentials credentials;
        credentials.serverAuthCode = "code";
        credentials.salt = {std::byte('M'), std::byte('a'), std::byte('n')};
        credentials.signature = {std::byte('M')};
        return Platform::Task<GameServicesCredentials>::FromResult(credentials);
    }

    bool isAuthenticated = false;
    int requests = 0;
    Platform::Subject<GameServicesEvent> events;
};

struct SocialLogin final : ISocialLogin
{
    bool IsInitialized() const override { return isInitialized; }
    Platform::Task<> Initialize() override
    {
        isInitialized = canInitialize;
        return {};
    }
    void ActivateApp() override {}
    bool IsLoggedIn() const override { return false; }
    Platform::Task<std::optional<SocialLoginResult>> LogIn(std::vector<std::string>) override
    {
        return Platform::Task<std::optional<SocialLoginResult>>::FromResult(result);
    }
    std::string AccessToken() const override { return "token"; }

    bool canInitialize = true;
    bool isInitialized = false;
    std::optional<SocialLoginResult> result = SocialLoginResult();
};

std::string Message(const Platform::AnyTask& task)
{
    try
    {
        if (task.Exception())
            std::rethrow_exception(task.Exception());
        return "";
    }
    catch (const std::exception& failure)
    {
        return failure.what();
    }
}

class AccountsTest : public testing::Test
{
protected:
    template <typename T>
    Platform::Task<T> Finish(Platform::Task<T> task)
    {
        for (int i = 0; i < 200 && !task.HasEnded(); i++)
            frames.Step(1.0 / 60);
        return task;
    }

    Platform::Log::Capture log;
    Platform::FrameLoop frames;
    GameServices services;
    SocialLogin social;
};

TEST_F(AccountsTest, GameServicesMayTakeTheirTime)
{
    const auto login = LoginToGooglePlayController(services).Run({});
    services.events.OnNext({GameServicesStatus::Authenticating, "", std::nullopt});
    EXPECT_FALSE(login.HasEnded());
    services.events.OnNext({GameServicesStatus::Authenticated, "player", std::nullopt});
    EXPECT_EQ(login.Result().serverAuthCode, "code");
    EXPECT_FALSE(services.events.HasObservers());
}

TEST_F(AccountsTest, NobodyListensAfterAFailedOrCancelledLogin)
{
    const auto failed = LoginToGooglePlayController(services).Run({});
    services.events.OnNext({GameServicesStatus::NotAvailable, "", "no network"});
    EXPECT_EQ(Message(failed), "no network");

    const auto unavailable = LoginToGooglePlayController(services).Run({});
    services.events.OnNext({GameServicesStatus::NotAvailable, "", std::nullopt});
    EXPECT_TRUE(unavailable.IsFailed());

    const Platform::CancellationSource source;
    const auto cancelled = LoginToGooglePlayController(services).Run(source.Token());
    source.Cancel();
    EXPECT_TRUE(cancelled.IsCancelled());
    EXPECT_FALSE(services.events.HasObservers());
}

TEST_F(AccountsTest, GameCenterPlayersWhoAreSignedInAreNotAskedAgain)
{
    services.isAuthenticated = true;
    const auto login = LoginToGameCenterController(services).Run({});
    EXPECT_EQ(login.Result().playerId, "player");
    EXPECT_EQ(login.Result().salt, "TWFu");
    EXPECT_EQ(login.Result().signature, "TQ==");
    EXPECT_EQ(services.requests, 0);
}

TEST_F(AccountsTest, TheSocialLoginSaysWhatWentWrong)
{
    social.canInitialize = false;
    const auto run = [&] { return Message(Finish(LoginToFacebookController(social, frames).Run({}))); };
    EXPECT_EQ(run(), "Failed to initialize Facebook");
    social.canInitialize = true;
    EXPECT_EQ(run(), "");
    social.result = SocialLoginResult{.error = "no network"};
    EXPECT_EQ(run(), "no network");
    social.result = SocialLoginResult{.isCancelled = true};
    EXPECT_EQ(run(), "Facebook login cancelled");
    social.result.reset();
    EXPECT_THAT(run(), HasSubstr("no result"));
}

TEST_F(AccountsTest, AClaimedIdentityShowsItsAccountAndMovesOnlyByForce)
{
    LocalBackend backend({.databasePath = ":memory:", .contentFolder = k_testEconomy, .hasThread = false}, frames);
    BackendClient ada(backend, frames);
    BackendClient ben(backend, frames);
    const FacebookLoginResult identity{"token"};
    const auto signIn = [&](BackendClient& client, const std::string& id) {
        return Finish(LoginToPlayFabWithCustomIdController(client).Run({id}, {})).IsCompleted();
    };
    ASSERT_TRUE(signIn(ada, "ada") && signIn(ben, "ben"));
    EXPECT_TRUE(Finish(ada.Call(UpdateDisplayNameRequest{"Ada"})).IsCompleted());
    EXPECT_TRUE(Finish(LinkFacebookToPlayFabController(ada).Run(identity, false)).IsCompleted());

    const auto refused = Finish(LinkFacebookToPlayFabController(ben).Run(identity, false));
    EXPECT_THROW(std::rethrow_exception(refused.Exception()), LinkedAccountAlreadyClaimedException);

    const auto id = ben.PlayerId();
    const auto account = Finish(CollectFacebookLinkedAccountDataController(backend, frames).Run(identity));
    EXPECT_EQ(account.Result().username, "Ada");
    EXPECT_GT(account.Result().created.time_since_epoch().count(), 0);
    EXPECT_EQ(ben.PlayerId(), id);

    EXPECT_TRUE(Finish(LinkFacebookToPlayFabController(ben).Run(identity, true)).IsCompleted());
    EXPECT_TRUE(Finish(LoginToPlayFabWithFacebookController(ada).Run(identity, {})).IsCompleted());
    EXPECT_EQ(ada.PlayerId(), id);
}

TEST_F(AccountsTest, TheWayOfSigningInIsRemembered)
{
    Propagator::NodeGraph graph;
    const auto preferences = Platform::OpenPreferences("");
    AuthConfig config(graph, {1500, 9000}, *preferences);
    EXPECT_FALSE(config.HasAuthType());
    config.SetAuthType(AuthType::Facebook);
    EXPECT_EQ(preferences->GetInt("PlayFabAuthType"), 3);
    EXPECT_EQ(AuthConfig(graph, {1500, 9000}, *preferences).AuthType()->GetSilently(), AuthType::Facebook);
    config.ClearAuthType();
    EXPECT_FALSE(config.HasAuthType());
    EXPECT_EQ(config.AuthType()->GetSilently(), AuthType::Silent);
}

} // namespace
} // namespace ZUB
