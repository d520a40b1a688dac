#include "app/TestApp.h"
#include "framework/messaging/DialogMessages.h"
#include "framework/messaging/MenuMessages.h"
#include "metagame/IPlayerData.h"
#include "metagame/IZUBApi.h"
#include "player/accounts/AuthConfig.h"
#include "player/accounts/LinkConflictModel.h"
#include "services/SocialLogin.h"

#include <gtest/gtest.h>

namespace ZUB
{
namespace
{

struct SocialLogin final : ISocialLogin
{
    bool IsInitialized() const override { return true; }
    Platform::Task<> Initialize() override { return {}; }
    void ActivateApp() override {}
    bool IsLoggedIn() const override { return false; }
    Platform::Task<std::optional<SocialLoginResult>> LogIn(std::vector<std::string>) override
    {
        logins++;
        return Platform::Task<std::optional<SocialLoginResult>>::FromResult(SocialLoginResult());
    }
    std::string AccessToken() const override { return "token"; }

    int logins = 0;
};

// Ada has linked the social account that Ben now wants to link.
class LinkingTest : public testing::Test
{
protected:
    LinkingTest()
    {
        app.registrations = [this](Platform::ScopeBuilder& builder) {
            builder.RegisterInstance(std::ref(login)).As<ISocialLogin>();
        };
        GoHome("Ada");
        ada = PlayerId();
        app.Publish(LinkFacebookMessage{});
        EXPECT_EQ(Method(), AuthType::Facebook);

        GoHome("Ben");
        ben = PlayerId();
        login.logins = 0;
        app.Publish(LinkFacebookMessage{});
        EXPECT_EQ(app.Screens(), "HomeScreen SettingsScreen LinkConflictDialogScreen");
        EXPECT_EQ(app.Find<IObservableLinkConflictModel>()->ConflictAccountData()->GetSilently()->username, "Ada");
        app.TakeLog("");
    }

    void GoHome(const std::string& name)
    {
        app.Open(name);
        app.Pass(3);
        app.Press("Reject");
        (void)app.Find<IZUBGameApi>()->ChangeName(name);
        app.Pass(1);
    }
    std::string PlayerId() const { return app.game->Root().Resolve<BackendClient>()->PlayerId(); }
    AuthType Method() const { return app.Find<IAuthConfig>()->GetAuthType(); }
    std::string Name() const { return app.Find<IPlayerData>()->GetDisplayName(); }

    SocialLogin login;
    TestApp app;
    std::string ada;
    std::string ben;
};

TEST_F(LinkingTest, CancellingChangesNothing)
{
    app.Publish(CancelMessage{});
    EXPECT_EQ(app.Screens(), "HomeScreen SettingsScreen");
    EXPECT_EQ(Method(), AuthType::Silent);
    EXPECT_EQ(PlayerId(), ben);
}

TEST_F(LinkingTest, StayingTakesTheIdentityAlong)
{
    app.Publish(OptionMessage{0});
    EXPECT_EQ(app.Screens(), "HomeScreen SettingsScreen OptionsDialogScreen");
    app.Press("Accept");
    EXPECT_EQ(app.Screens(), "HomeScreen SettingsScreen");
    EXPECT_EQ(app.TakeLog("Show screen: "), "OptionsDialogScreen LoadPlayerDataScreen");
    EXPECT_EQ(login.logins, 3);
    EXPECT_EQ(Method(), AuthType::Facebook);
    EXPECT_EQ(Name(), "Ben");

    app.Open("Ben");
    app.Pass(3);
    EXPECT_EQ(PlayerId(), ben);
}

TEST_F(LinkingTest, SwitchingSavesTheOldAccountFirst)
{
    (void)app.Find<IZUBGameApi>()->ChangeName("Benjamin");
    app.Publish(OptionMessage{1});
    app.Press("Accept");
    EXPECT_EQ(app.Screens(), "HomeScreen SettingsScreen");
    EXPECT_EQ(PlayerId(), ada);
    EXPECT_EQ(Name(), "Ada");
}

} // namespace
} // namespace ZUB
