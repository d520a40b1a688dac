#pragma once

#include "framework/screens/AvatarProperties.h"
#include "platform/scene/Event.h"
#include "platform/scene/Template.h"
#include "services/WebView.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>

namespace Platform
{
class Text;
}

namespace ZUB
{

// The origin of the avatar service's own editor, which is a web page.
inline constexpr std::string_view k_avatarEditorOrigin = "https://editor.zub.example";

// The options with which the web editor opens.
struct AvatarEditorConfig
{
    std::string language; // a language code; empty for the browser's language
    bool clearCache = false;
    OutfitGender gender = OutfitGender::None; // None: the editor asks the player
    BodyType bodyType = BodyType::None;       // None: the editor asks the player

    std::string Address(std::string_view loginToken) const;
};

// Shows the avatar service's web editor above its rectangle, and raises events for what the player does there.
class WebViewPanel : public Platform::Component
{
public:
    struct UnlockedAsset
    {
        std::string userId;
        std::string assetId;
    };

    Platform::Ref<Platform::SceneObject> messagePanel; // behind the page, so visible until it is loaded
    Platform::Ref<Platform::Text> message;

    IWebViews* webViews = nullptr; // the operating system's web views
    std::function<bool()> isNetworkReachable = [] { return true; };
    AvatarEditorConfig urlConfig;

    Platform::Event<const std::string&> onAvatarCreated;  // URL of the avatar's model
    Platform::Event<const std::string&> onUserSet;        // the user's id
    Platform::Event<const std::string&> onUserAuthorized; // the user's id
    Platform::Event<const UnlockedAsset&> onAssetUnlock;

    // Loads the page on the first call. Later calls only show it again.
    void LoadWebView(std::string_view loginToken);
    void ReloadWithLoginToken(std::string_view loginToken);
    void SetVisible(bool isVisible);
    void HideAndClearCache();

protected:
    void OnUpdate() override;

private:
    void OnLoaded();
    void OnWebMessageReceived(const std::string& origin, const std::string& text);
    void SetScreenPadding();

    std::unique_ptr<IWebView> _webView;
    IWebView::Margins _margins;
    bool _isLoaded = false; // the page is loaded, and the bridge script installed
};

WebViewPanel& BuildWebViewPanel(Platform::SceneObject& root);
inline constexpr Platform::Template<WebViewPanel> k_webViewPanel{"WebViewPanel", BuildWebViewPanel};

} // namespace ZUB
