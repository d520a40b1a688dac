#include "views/common/Dialog.h"

#include "framework/messaging/DialogMessages.h"
#include "framework/screens/DialogViewData.h"
#include "framework/screens/NavigationParameters.h"
#include "framework/screens/Screens.h"
#include "framework/screens/TimeProvider.h"
#include "platform/assets/Assets.h"
#include "platform/base/Jobs.h"
#include "platform/base/LogCapture.h"
#include "platform/base/Preferences.h"
#include "platform/localization/Localization.h"
#include "platform/localization/LocalizedString.h"
#include "platform/text/Text.h"
#include "platform/ui/Button.h"
#include "views/common/DialogContent.h"
#include "views/common/SplashScene.h"
#include "views/content/ItemViewData.h"
#include "views/framework/AppView.h"
#include "views/framework/TestScreens.h"
#include "views/widgets/Style.h"

#include <gmock/gmock.h>

#include <filesystem>

namespace ZUB
{
namespace
{

using namespace Platform;
using namespace Propagator;
using testing::ElementsAre;

// Provides the item "Drops" and the currency "Coins".
struct Rewards final : IAssetLoaderCreator<RewardViewData>
{
    std::shared_ptr<IValue<Asset>> LoadAsset(NodeGroupComposer& composer, const AssetId& assetId) override
    {
        return SelectToValue(assetId, composer, [](const std::string& id) -> Asset {
            const auto reward = std::make_shared<RewardViewData>();
            if (id == "Drops")
                reward->displayName = std::make_shared<LocalizedString>("Core", "currency.drops");
            else if (id == "Coins")
                reward->amountString = std::make_shared<LocalizedString>("Core", "amount.times");
            else
                return nullptr;
            return reward;
        });
    }
    std::shared_ptr<IValue<AssetLoadStatus>> GetLoadingStatus(NodeGroupComposer&, const AssetId&) override
    {
        return ConstantValue::Create(AssetLoadStatus::Succeeded);
    }
};

constexpr SceneTemplate k_scenes[] = {k_splashScene};

struct DialogContentTest : TestScreens
{
    DialogContentTest() : TestScreens(k_scenes)
    {
        jobs.RunInPlace();
        RegisterDialogContent(assets);
        scope = root->CreateChild("Views", [&](Scope&, ScopeBuilder& builder) {
            builder.RegisterInstance(std::ref(graph));
            builder.RegisterInstance(std::ref(clock)).As<IObservableTimeProvider>();
            builder.RegisterInstance(std::ref(assets));
            builder.RegisterInstance(
                AssetLoaderPriorityIntervals{PriorityBands::assetLoaders, PriorityBands::assetRequests});
            RegisterDialogLoader(builder);
            builder.Register<Rewards>().As<IAssetLoaderCreator<RewardViewData>>();
        });
    }

    void PushDialog(const std::string& id, bool allowCancel = false)
    {
        Push<OptionsDialogScreen>([&](ScopeBuilder& builder) {
            builder.RegisterInstance(DialogViewData{id, allowCancel});
            builder.RegisterInstance(StoreItemProductData("Cards", "Drops", "SC", 150));
        });
    }

    TimeProvider clock{graph, PriorityBands::rootModels, frames};
    std::unique_ptr<IPreferences> preferences = OpenPreferences("");
    Localization localization{*preferences};
    Jobs jobs;
    Assets assets{frames, jobs};
    std::shared_ptr<Scope> scope;
};

// A fixture that shows only dialogs.
struct DialogTest : DialogContentTest
{
    DialogTest()
    {
        Build([&](NodeGroupComposer& composer) {
            PresentScreens(
                composer, stack.ScreenStack(), {{Keys<OptionsDialogScreen>(), ViewTransition::None, Show<k_dialog>}},
                scope, canvas);
        });
        subscription = bus.SubscribeGeneric([this](const IMessage& message) { told.push_back(message.Type().Name()); });
    }

    void PushAndRead(const std::string& id, bool allowCancel = false)
    {
        PushDialog(id, allowCancel);
        Pass(0.5);
    }
    DialogPresenter* View() const { return canvas.FindBelow<DialogPresenter>(); }
    // "Title | Reject | Accept", without hidden buttons.
    std::string Seen() const
    {
        std::string seen = View()->title->GetText();
        for (const auto& button : {View()->reject, View()->accept, View()->cancel})
            if (button->Object().IsActive())
                seen += " | " + LabelOf(*button).GetText();
        return seen;
    }

    SceneObject& canvas = scenes.Active().AddObject("Canvas");
    std::vector<std::string> told;
    DisposableHandle subscription;
};

TEST_F(DialogTest, ShowsTheTopOneAndThenTheOneBelow)
{
    PushAndRead("UnhandledExceptionDialog");
    EXPECT_EQ(Seen(), "Something went wrong | Restart");
    PushAndRead("AvatarEditorExitDialog", true);
    EXPECT_EQ(Seen(), "Keep this look? | Discard | Save | X");
    Pop();
    Pass(0.5);
    EXPECT_EQ(Seen(), "Something went wrong | Restart");
    Pass(1);
    const auto revision = SceneObject::Revision();
    Pass(1);
    EXPECT_EQ(SceneObject::Revision(), revision) << "nothing is drawn while it waits";
    View()->accept->onClick.Raise();
    EXPECT_THAT(told, ElementsAre("AcceptMessage"));

    Pop();
    Pass(0.1);
    EXPECT_EQ(Seen(), "Something went wrong | Restart") << "it keeps its face while it goes";
    Pass(1);
    EXPECT_FALSE(View());
}

TEST_F(DialogTest, OffersAnItemForItsPrice)
{
    PushAndRead("ItemPurchaseConfirmationDialog");
    EXPECT_EQ(Seen(), "Buy this? | Not now | x150");
    EXPECT_EQ(View()->message->GetText(), "You get: Drops.");
}

TEST_F(DialogTest, LetsThePlayerWait)
{
    PushAndRead("ProcessingPhotoDialog");
    EXPECT_EQ(Seen(), "Hold still");
    EXPECT_TRUE(View()->loading->IsActive());
}

TEST_F(DialogContentTest, LiesOnTheSplashWhichSaysWhatIsGoingOn)
{
    AppView view(graph, *scope, stack, {.scenes = {SplashExtension()}}, {});
    Push<InitializeAppScreen>();
    Push<LoginScreen>();
    PushDialog("FailedToLoginWithAndroidIdDialog");
    Pass(0.5);
    const auto* splash = scenes.Active().Objects().front()->Find<SplashPresenter>();
    ASSERT_TRUE(splash);
    EXPECT_EQ(splash->statusLabel->GetText(), "Signing in");
    EXPECT_TRUE(splash->uiRoot->FindBelow<DialogPresenter>());
    Pop();
    Pass(0.1);
    EXPECT_FALSE(splash->uiRoot->FindBelow<DialogPresenter>()) << "it vanishes with its answer";
}

TEST_F(DialogTest, HasAllTextsOfEveryDialogInAllLanguages)
{
    for (const auto& locale : *localization.Locales())
    {
        localization.Select(locale);
        Log::Capture log;
        for (const auto& file : std::filesystem::directory_iterator("content/views/dialogs"))
        {
            PushAndRead(file.path().stem());
            EXPECT_FALSE(View()->title->GetText().empty()) << file.path();
            EXPECT_FALSE(View()->message->GetText().empty()) << file.path();
            for (const auto& button : {View()->reject, View()->accept})
                EXPECT_FALSE(button->Object().IsActive() && LabelOf(*button).GetText().empty()) << file.path();
            Pop();
        }
        EXPECT_THAT(log.entries, testing::IsEmpty());
    }
}

} // namespace
} // namespace ZUB
