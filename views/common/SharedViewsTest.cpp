#include "framework/screens/MessageModel.h"
#include "framework/screens/Screens.h"
#include "framework/screens/TimeProvider.h"
#include "metagame/IZUBApi.h"
#include "platform/text/Text.h"
#include "player/accounts/CredentialProviders.h"
#include "views/common/FloatingMessage.h"
#include "views/common/InternetConnectionWarning.h"
#include "views/common/SplashDescriptions.h"
#include "views/framework/TestScreens.h"

#include <gmock/gmock.h>

namespace ZUB
{
namespace
{

using namespace Platform;
using namespace Propagator;
using namespace std::chrono_literals;

template <typename... TScreens>
Screens Stack()
{
    return MakeSharedList<Screens::element_type::value_type>(
        {std::make_shared<ScreenInstanceData>(0, TypeId::Of<TScreens>(), nullptr)...});
}

TEST(SplashDescriptions, SaysWhatTheTopmostScreenDoesThatHasAWord)
{
    const std::pair<Screens, std::string_view> cases[] = {
        {Stack<InitializeAppScreen, LoginScreen, OptionsDialogScreen>(), "splash-description.logging-in"},
        {Stack<LoginScreen, LoginToFacebookController>(), "splash-description.logging-in-to-facebook"},
        {Stack<OptionsDialogScreen>(), "splash-description.loading"},
        {nullptr, "splash-description.loading"},
    };
    for (const auto& [screens, text] : cases)
        EXPECT_EQ(SplashDescriptions::GetDescription(screens), text);
}

struct Api final : ModelBase, IObservableZUBApi
{
    using ModelBase::ModelBase;
    const SharedValue<ApiStatus>& Status() const override { return status.Value(); }
    const SharedValue<DateTime>& StatusChangeTime() const override { return statusChangeTime.Value(); }
    const SharedValue<std::exception_ptr>& LastError() const override { return lastError.Value(); }

    Field<ApiStatus> status{*this, ApiStatus::Idle};
    Field<DateTime> statusChangeTime{*this};
    Field<std::exception_ptr> lastError{*this};
};

struct SharedViewsTest : TestScreens
{
    SharedViewsTest()
    {
        scope = root->CreateChild("Views", [&](Scope&, ScopeBuilder& builder) {
            builder.RegisterInstance(std::ref(clock)).As<IObservableTimeProvider>();
        });
        frames.SetUtcNow(DateTime() + 1h);
    }
    void Frame(double seconds)
    {
        frames.Step(seconds);
        clock.Tick();
        frames.Step(0);
    }

    TimeProvider clock{graph, PriorityBands::rootModels, frames};
    MessageModel messages{graph, PriorityBands::rootModels, frames};
    Api api{graph, PriorityBands::rootModels};
    std::shared_ptr<Scope> scope;
};

TEST_F(SharedViewsTest, WarnsWhenTheBackendIsBusyForMoreThanFiveSeconds)
{
    auto& warning = Instantiate(k_internetConnectionWarning);
    Build([&](NodeGroupComposer& composer) { warning.Present(composer, stack.ScreenStack(), *scope); });
    const auto isShown = [&] { return warning.group->Object().IsActive(); };
    Push<HomeScreen>([&](ScopeBuilder& builder) { builder.RegisterInstance(std::ref(api)).As<IObservableZUBApi>(); });
    Frame(0);

    api.status.Set(ApiStatus::Busy);
    api.statusChangeTime.Set(frames.UtcNow());
    Frame(5);
    EXPECT_FALSE(isShown());
    Frame(0.1);
    EXPECT_TRUE(isShown());

    api.statusChangeTime.Set(frames.UtcNow()); // another request has started
    Frame(0);
    EXPECT_FALSE(isShown());
    api.status.Set(ApiStatus::Retrying);
    Frame(0);
    EXPECT_TRUE(isShown());
    api.status.Set(ApiStatus::Error);
    Frame(0);
    EXPECT_FALSE(isShown());

    api.status.Set(ApiStatus::Retrying);
    Push<OptionsDialogScreen>(); // its scope has no backend
    Frame(0);
    EXPECT_FALSE(isShown());
}

TEST_F(SharedViewsTest, AToastJoinsItsAnimationWhereItWouldBe)
{
    const auto pushed = [&](ScopeBuilder& builder) {
        builder.RegisterInstance(std::ref(messages)).As<IObservableMessageModel>();
    };
    messages.NewMessage(Messages::DeckImported);
    auto& toast = Instantiate(k_floatingMessage);
    Build([&](NodeGroupComposer& composer) { toast.Present(composer, stack.ScreenStack()); });
    Push<HomeScreen>(pushed);
    Pass(0.1);
    EXPECT_FALSE(toast.Object().IsActive()) << "it was said before";

    frames.Step(0.2);
    messages.NewMessage(Messages::DeckImported);
    graph.Propagate(true);
    EXPECT_TRUE(toast.timeline.IsPlaying());
    EXPECT_FLOAT_EQ(toast.timeline.Time(), 0);
    Pass(1);
    EXPECT_NEAR(toast.timeline.Time(), 1, 0.11);

    messages.NewMessage(Messages::DeckImported);
    graph.Propagate(true);
    EXPECT_FLOAT_EQ(toast.timeline.Time(), 0) << "said again, it plays again";
    Pass(3);
    EXPECT_FALSE(toast.Object().IsActive());

    toast.Show("messages.deck-imported", static_cast<float>(frames.GameTime()) - 0.4F);
    EXPECT_NEAR(toast.timeline.Time(), 0.4F, 1e-4);
}

} // namespace
} // namespace ZUB
