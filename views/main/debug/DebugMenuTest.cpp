#include "views/main/debug/DebugMenu.h"

#include "battle/runtime/AISettings.h"
#include "framework/screens/SettingsModel.h"
#include "platform/base/Preferences.h"
#include "platform/scene/TestScene.h"
#include "platform/text/Text.h"
#include "platform/tween/Tweens.h"
#include "platform/ui/Button.h"
#include "player/settings/DemoConnectionSettings.h"
#include "views/main/debug/BuildTexts.h"
#include "views/widgets/Style.h"

#include <gmock/gmock.h>

namespace ZUB
{
namespace
{

using namespace Platform;

TEST(BuildTexts, NameTheBuildUnlessItIsARelease)
{
    struct Case
    {
        const char* manifest;
        std::string version;
        std::string build;
    };
    const std::string plain(k_version);
    for (const auto& [manifest, version, build] : std::initializer_list<Case>{
             {"", plain + ".0", ""},
             {"[1]", plain + ".0", ""},
             {"{}", plain, ""},
             {R"({"buildNumber": 512, "cloudBuildTargetName": "nightly", "scmCommitId": "1a2b"})", plain + ".512",
              "nightly commit 1a2b"},
             {R"({"buildNumber": "7", "cloudBuildTargetName": "linux-release-2", "scmCommitId": "1a2b"})", plain + ".7",
              ""}})
    {
        const BuildTexts texts = BuildTexts::From(manifest, R"({"buildNumber": 0})");
        EXPECT_EQ(texts.version, version) << manifest;
        EXPECT_EQ(texts.build, build) << manifest;
    }
}

TEST(DebugMenuPort, IsANumberOf16Bits)
{
    EXPECT_EQ(PortFrom("9000"), 9000);
    for (const char* text : {"", "port", "70000", "-1", "90a"})
        EXPECT_EQ(PortFrom(text), 0) << text;
}

struct Settings final : ISettingsModel
{
    void ToggleDebugMenu() override { ++toggles; }
    int toggles = 0;
};

struct DebugMenuTest : TestScene
{
    Button* Find(std::string_view label)
    {
        for (Button* button : menu.Object().FindAllBelow<Button>())
            if (LabelOf(*button).GetText() == label)
                return button;
        return nullptr;
    }

    Tweens tweens{frames};
    std::unique_ptr<IPreferences> preferences = OpenPreferences("");
    Settings settings;
    AISettings ai;
    DemoConnectionSettings demo = DemoConnectionSettings::FromPreferences(*preferences);
    DebugMenu& menu = Instantiate(k_debugMenu);
};

TEST_F(DebugMenuTest, ShowsOnlyWhatThereIs)
{
    menu.Initialize({.preferences = *preferences, .settingsModel = settings});
    EXPECT_EQ(Find("Every Frame"), nullptr);
    EXPECT_EQ(Find("Regenerate"), nullptr);
    Find("CLOSE")->onClick.Raise();
    EXPECT_EQ(settings.toggles, 1);
}

TEST_F(DebugMenuTest, AppliesAndKeepsWhatIsChosen)
{
    menu.Initialize(
        {.preferences = *preferences, .settingsModel = settings, .aiSettings = &ai, .demoConnection = &demo});
    Find("Every Frame")->onClick.Raise();
    EXPECT_EQ(ai.overrideTicksPerInput, 1);

    const std::string id = demo.playerId;
    Find("Regenerate")->onClick.Raise();
    EXPECT_NE(demo.playerId, id);
    EXPECT_EQ(DemoConnectionSettings::FromPreferences(*preferences).playerId, demo.playerId);
}

} // namespace
} // namespace ZUB
