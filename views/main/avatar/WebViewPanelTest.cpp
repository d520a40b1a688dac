#include "views/main/avatar/WebViewPanel.h"

#include "platform/base/LogCapture.h"
#include "platform/scene/Canvas.h"
#include "platform/scene/Place.h"
#include "platform/scene/TestScene.h"
#include "platform/text/Text.h"

#include <gmock/gmock.h>

namespace ZUB
{
namespace
{

using namespace Platform;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

// Fake web views: the test says what the page does.
struct Browser final : IWebViews
{
    struct Page final : IWebView
    {
        explicit Page(Browser& browser) : browser(browser) {}
        void Load(const std::string& address) override { browser.loaded.push_back(address); }
        void Reload() override { ++browser.reloads; }
        void RunScript(const std::string& script) override { browser.scripts.push_back(script); }
        void SetVisible(bool isVisible) override { browser.isVisible = isVisible; }
        void SetMargins(const Margins& margins) override { browser.margins = margins; }
        Browser& browser;
    };
    std::unique_ptr<IWebView> Create(WebViewEvents wanted) override
    {
        events = std::move(wanted);
        return std::make_unique<Page>(*this);
    }
    void Say(const std::string& message) const { events.messageReceived(std::string(k_avatarEditorOrigin), message); }

    WebViewEvents events;
    std::vector<std::string> loaded;
    std::vector<std::string> scripts;
    int reloads = 0;
    bool isVisible = false;
    IWebView::Margins margins;
};

struct WebViewPanelTest : TestScene
{
    WebViewPanelTest()
    {
        canvas.Add<Canvas>().SetFillsScreen(true);
        panel.webViews = &browser;
        panel.onAvatarCreated.Add([this](const std::string& url) { avatars.push_back(url); });
    }

    Log::Capture log;
    Browser browser;
    SceneObject& canvas = Object("Canvas");
    WebViewPanel& panel = Instantiate(k_webViewPanel, canvas);
    std::vector<std::string> avatars;
};

TEST_F(WebViewPanelTest, APageIsLoadedOnceAndLiesOverThePanel)
{
    Centre(540, 960).Up(60).Apply(panel.Object());
    panel.urlConfig = {.language = "de", .gender = OutfitGender::Feminine};
    panel.LoadWebView("a token&x=1");
    panel.SetVisible(false);
    panel.LoadWebView("another");
    EXPECT_THAT(
        browser.loaded,
        ElementsAre(std::string(k_avatarEditorOrigin) + "/de/avatar?frameApi&token=a%20token%26x%3D1&gender=feminine"));
    EXPECT_TRUE(browser.isVisible);
    EXPECT_EQ(browser.margins, (IWebView::Margins{270, 420, 270, 540}));
    panel.Object().SetSize({1080, 960});
    Frame();
    EXPECT_EQ(browser.margins, (IWebView::Margins{0, 420, 0, 540}));

    browser.events.loaded();
    browser.events.loaded();
    ASSERT_EQ(browser.scripts.size(), 1);
    EXPECT_THAT(browser.scripts[0], Not(HasSubstr("'*'"))) << "it speaks to the editor alone";
}

TEST_F(WebViewPanelTest, AnExportHidesThePanelAndClearsThePage)
{
    panel.urlConfig.clearCache = true;
    panel.LoadWebView("token");
    browser.events.loaded();
    browser.Say(
        R"({"eventName": "v1.avatar.exported", "source": "readyplayerme", "data": {"url": "https://models/a.glb"}})");
    EXPECT_THAT(avatars, ElementsAre("https://models/a.glb"));
    EXPECT_FALSE(browser.isVisible);
    EXPECT_EQ(browser.reloads, 1);
    browser.events.loaded();
    EXPECT_EQ(browser.scripts.size(), 2) << "the page has forgotten the bridge";
    panel.ReloadWithLoginToken("another");
    browser.events.loaded();
    EXPECT_EQ(browser.scripts.size(), 3) << "and so has the next one";
}

TEST_F(WebViewPanelTest, OnlyTheEditorIsHeard)
{
    std::vector<std::string> unlocked;
    panel.onAssetUnlock.Add([&](const auto& asset) { unlocked.push_back(asset.userId + " " + asset.assetId); });
    panel.LoadWebView("token");
    const char* const exported =
        R"({"eventName": "v1.avatar.exported", "source": "readyplayerme", "data": {"url": "x"}})";
    for (const char* const origin : {"https://evil.example", "https://editor.zub.example.evil.example", ""})
        browser.events.messageReceived(origin, exported);
    for (const char* const text :
         {"secret", "[]", "7", R"({"eventName": 7})", R"({"eventName": "v1.other", "data": 1})"})
        browser.Say(text);
    EXPECT_THAT(avatars, ElementsAre());
    browser.Say(R"({"eventName": "v1.asset.unlock", "data": {"userId": "me", "assetId": "hat", "token": "secret"}})");
    EXPECT_THAT(unlocked, ElementsAre("me hat"));
    for (const Log::Entry& entry : log.entries)
        EXPECT_THAT(entry.text, Not(HasSubstr("secret")));
}

TEST_F(WebViewPanelTest, WithoutABrowserItSaysSo)
{
    NoWebViews none;
    panel.webViews = &none;
    panel.LoadWebView("token");
    EXPECT_TRUE(panel.messagePanel->IsActive());
    EXPECT_THAT(panel.message->GetText(), HasSubstr("not-supported"));
}

} // namespace
} // namespace ZUB
