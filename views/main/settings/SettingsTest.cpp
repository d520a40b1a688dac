#include "views/main/settings/Settings.h"

#include "framework/messaging/MenuMessages.h"
#include "framework/messaging/SettingsMessages.h"
#include "framework/screens/Screens.h"
#include "framework/screens/SettingsModel.h"
#include "metagame/PlayerData.h"
#include "metagame/TitleData.h"
#include "platform/base/File.h"
#include "platform/base/Preferences.h"
#include "platform/localization/Localization.h"
#include "platform/text/Text.h"
#include "platform/ui/Button.h"
#include "platform/ui/Slider.h"
#include "platform/ui/TextField.h"
#include "player/accounts/LinkConflictModel.h"
#include "player/settings/AudioConfig.h"
#include "player/settings/LocalizationConfig.h"
#include "player/settings/QualityConfig.h"
#include "services/PlayerName.h"
#include "views/content/AssetLoaderDatabase.h"
#include "views/content/AvatarRenderData.h"
#include "views/entities/MetagameBattler.h"
#include "views/framework/TestScreens.h"
#include "views/main/common/BattlerCamera.h"
#include "views/main/debug/DebugMenu.h"
#include "views/main/settings/AudioSettings.h"
#include "views/main/settings/LanguageSettings.h"
#include "views/main/settings/LinkConflictDialog.h"
#include "views/main/settings/VideoSettings.h"

#include <gmock/gmock.h>
#include <nlohmann/json.hpp>

#include <filesystem>
#include <unistd.h>

namespace ZUB
{
namespace
{

using namespace Platform;
using namespace Propagator;

struct NoPortraits final : IAssetLoaderCreator<AvatarRenderData>
{
    std::shared_ptr<IValue<Asset>> LoadAsset(NodeGroupComposer&, const AssetId&) override
    {
        return ConstantValue::Create(Asset());
    }
    std::shared_ptr<IValue<AssetLoadStatus>> GetLoadingStatus(NodeGroupComposer&, const AssetId&) override
    {
        return ConstantValue::Create(AssetLoadStatus::Failed);
    }
};

struct Device final : IGraphicsDevice
{
    int MemoryMegabytes() const override { return 2048; }
    void SetSamples(int) override {}
    void SetRenderScale(float) override {}
    void SetShadows(const Shadows& value) override { hasShadows = value.areOn; }
    bool hasShadows = false;
};

struct SettingsScreenTest : TestScreens
{
    explicit SettingsScreenTest(const std::string& strings = "content/strings") : localization(*preferences, strings)
    {
        Build([&](NodeGroupComposer& composer) {
            scope = root->CreateChild("Views", [&](Scope&, ScopeBuilder& builder) {
                builder.RegisterInstance(std::ref(portraits)).As<IAssetLoaderCreator<AvatarRenderData>>();
                builder.RegisterInstance(WidgetChannel<MetagameBattlerInput>(composer));
                builder.RegisterInstance(WidgetChannel<BattlerCameraInput>(composer));
            });
            PresentScreens(
                composer, stack.ScreenStack(),
                {{Keys<SettingsScreen>(), ViewTransition::Right, Show<k_settings>},
                 {Keys<AudioSettingsScreen>(), ViewTransition::Overlay, Show<k_audioSettings>},
                 {Keys<VideoSettingsScreen, AdvancedSettingsScreen>(), ViewTransition::Overlay, Show<k_videoSettings>},
                 {Keys<LanguageSettingsScreen>(), ViewTransition::Overlay, Show<k_languageSettings>},
                 {Keys<LinkConflictDialogScreen>(), ViewTransition::None, Show<k_linkConflictDialog>}},
                scope, screens);
        });
    }
    ~SettingsScreenTest() override
    {
        views.Dispose();
        pushed.clear();
        scope.reset();
        player.Dispose();
        settings.Dispose();
        audio.Dispose();
        quality.Dispose();
        languages.Dispose();
        conflict.Dispose();
    }

    template <typename TScreen, typename TPresenter>
    TPresenter& Open()
    {
        Push<TScreen>([&](ScopeBuilder& builder) {
            builder.RegisterInstance(std::ref(*preferences));
            builder.RegisterInstance(std::ref(player)).As<IPlayerData, IObservablePlayerData>();
            builder.RegisterInstance(std::ref(title)).As<IObservableTitleData>();
            builder.RegisterInstance(std::ref(settings)).As<ISettingsModel, IObservableSettingsModel>();
            builder.RegisterInstance(std::ref(audio)).As<IObservableAudioConfig>();
            builder.RegisterInstance(std::ref(quality)).As<IObservableQualityConfig>();
            builder.RegisterInstance(std::ref(languages)).As<IObservableLocalizationConfig>();
            builder.RegisterInstance(std::ref(conflict)).As<IObservableLinkConflictModel>();
        });
        Pass(1);
        return *screens.FindBelow<TPresenter>();
    }

    std::unique_ptr<IPreferences> preferences = OpenPreferences("");
    Localization localization;
    PlayerData player{graph, PriorityBands::rootModels, frames};
    SettingsModel settings{graph, PriorityBands::rootModels};
    TitleData title;
    AudioConfig audio{graph, PriorityBands::rootModels, bus, *preferences};
    Device device;
    QualityConfig quality{graph, PriorityBands::rootModels, bus, *preferences, frames, device};
    LocalizationConfig languages{graph, PriorityBands::rootModels, bus, localization};
    LinkConflictModel conflict{graph, PriorityBands::rootModels};
    NoPortraits portraits;
    std::shared_ptr<Scope> scope;
    SceneObject& screens = scenes.Active().AddObject("Screens");
};

TEST_F(SettingsScreenTest, ANewNameIsAskedForOnce)
{
    auto& view = Open<SettingsScreen, SettingsPresenter>();
    EXPECT_EQ(view.playerName->GetText(), "Nameless");
    std::vector<std::string> names;
    const auto subscription =
        bus.Subscribe<ChangeNameMessage>([&](const auto& message) { names.push_back(message.newName); });
    view.newName->SetText("Zo");
    view.ChangeNameButtonClicked();
    EXPECT_EQ(view.newName->GetText(), "Zo") << "it can be mended";
    view.newName->SetText("Zoë");
    view.newName->onSubmitted.Raise("Zoë"); // the player presses Enter
    view.ChangeNameButtonClicked();
    EXPECT_THAT(names, testing::ElementsAre("Zo", "Zoë", ""));
    view.newName->SetText("👊👊👊👊👊👊👊👊👊👊👊👊👊");
    EXPECT_TRUE(IsPlayerName(view.newName->GetText())) << "the field takes no name that is too long";

    player.LoadDisplayName("<size=9>Zoë");
    Pass(0.1);
    EXPECT_EQ(view.playerName->GetText(), "<size=9>Zoë");
}

TEST_F(SettingsScreenTest, OnlyDevelopersSeeTheirMenu)
{
    auto& view = Open<SettingsScreen, SettingsPresenter>();
    settings.ToggleDebugMenu();
    Pass(0.1);
    EXPECT_FALSE(view.debugMenu->Object().IsActive());
    player.LoadIsDebug(true);
    Pass(0.1);
    EXPECT_TRUE(view.debugMenu->Object().IsActive());
}

TEST_F(SettingsScreenTest, AMutedVolumeKeepsItsPlace)
{
    auto& view = Open<AudioSettingsScreen, AudioSettingsPresenter>();
    const VolumeView& music = *view.musicVolume;
    int requests = 0;
    const auto subscription = bus.Subscribe<SetVolumeMessage>([&](const auto&) { ++requests; });

    bus.Publish(ToggleMuteMessage{VolumeType::Music});
    music.volumeSlider->SetValue(40);
    Pass(0.1);
    EXPECT_EQ(music.volumeText->GetText(), "0%");
    EXPECT_TRUE(music.disabledRoot->IsActive());
    EXPECT_EQ(music.volumeSlider->Value(), 40);

    bus.Publish(ToggleMuteMessage{VolumeType::Music});
    Pass(0.1);
    EXPECT_EQ(music.volumeText->GetText(), "40%");
    EXPECT_EQ(requests, 1) << "what comes back from the model asks for nothing";
    EXPECT_EQ(view.effectsVolume->volumeText->GetText(), "100%");
}

TEST_F(SettingsScreenTest, WithoutItsShadowsAPresetIsACustomOne)
{
    auto& view = Open<VideoSettingsScreen, VideoSettingsPresenter>();
    const auto level = [&](QualityConfigType type) {
        return std::ranges::find(view.qualityConfigViews, type, &QualityConfigView::qualityConfigType)
            ->level->GetText();
    };
    EXPECT_EQ(level(QualityConfigType::GraphicsQuality), "Medium");
    EXPECT_TRUE(device.hasShadows);

    bus.Publish(SetQualityConfigMessage{QualityConfigType::ShadowsQuality, 0});
    EXPECT_FALSE(device.hasShadows) << "at once";
    Pass(0.1);
    EXPECT_EQ(level(QualityConfigType::GraphicsQuality), "Custom");

    EXPECT_EQ((&Open<AdvancedSettingsScreen, VideoSettingsPresenter>()), &view) << "it only turns the page";
    EXPECT_EQ(level(QualityConfigType::ShadowsQuality), "Off");
    EXPECT_FALSE(view.usualPage->IsActive());
    Pop();
    Pass(0.5);
    EXPECT_TRUE(view.usualPage->IsActive());
}

TEST_F(SettingsScreenTest, TheOtherAccountsDateFollowsTheLanguage)
{
    conflict.SetConflictAccountData({"Heron", 0, std::chrono::sys_days(std::chrono::March / 5 / 2026)});
    auto& view = Open<LinkConflictDialogScreen, LinkConflictDialogPresenter>();
    EXPECT_THAT(view.secondOptionText->GetText(), testing::HasSubstr("3/5/2026"));
    languages.SetLocale("de");
    Pass(0.1);
    EXPECT_THAT(view.secondOptionText->GetText(), testing::HasSubstr("05.03.2026"));
}

// A copy of the game's string tables with one more language, which takes only a file and a line in the list.
struct Strings
{
    Strings()
    {
        std::filesystem::copy("content/strings", folder);
        auto locales = nlohmann::json::parse(ReadFile(folder + "/locales.json"));
        locales.push_back({{"code", "eo"}, {"name", "Esperanto"}, {"shortDatePattern", "yyyy-MM-dd"}});
        WriteFile(folder + "/locales.json", locales.dump());
        WriteFile(folder + "/eo.json", R"({"Core": {"settings.language": "Lingvo"}})");
    }
    ~Strings() { std::filesystem::remove_all(folder); }

    const std::string folder = std::filesystem::temp_directory_path() / ("strings." + std::to_string(getpid()));
};

struct NewLanguageTest : Strings, SettingsScreenTest
{
    NewLanguageTest() : SettingsScreenTest(Strings::folder) {}
};

TEST_F(NewLanguageTest, CanBeChosenAndIsSpokenAtOnce)
{
    const auto& view = Open<LanguageSettingsScreen, LanguageSettingsPresenter>();
    const auto choice = bus.Subscribe<SetLocaleMessage>(
        [this](const SetLocaleMessage& message) { languages.SetLocale(message.localeCode); });
    const auto shows = [&view](const std::string& text) {
        return std::ranges::any_of(
            view.Object().FindAllBelow<Text>(), [&](const Text* label) { return label->GetText() == text; });
    };
    EXPECT_TRUE(shows("Esperanto"));
    EXPECT_FALSE(shows("Lingvo"));
    for (Button* button : view.Object().FindAllBelow<Button>())
        if (button->Object().Name() == "Language eo")
            button->onClick.Raise();
    Pass(0.2);
    EXPECT_TRUE(shows("Lingvo"));
    EXPECT_TRUE(view.languageViews.back().selectedRoot->IsActive());
}

} // namespace
} // namespace ZUB
