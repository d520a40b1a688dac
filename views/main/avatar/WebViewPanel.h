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

// Where the avatar service has its own editor, as a web page.
inline constexpr std::string_view k_avatarEditorOrigin = "https://editor.zub.example";

// How that editor is to open.
struct AvatarEditorConfig
{
    std::string language; // a language code; empty for the browser's
    bool clearCache = false;
    OutfitGender gender = OutfitGender::None; // None: the editor asks the player
    BodyType bodyType = BodyType::None;       // likewise

    std::string Address(std::string_view loginToken) const;
};

// Lays the avatar service's web editor over its rectangle, and tells what the player does there.
class WebViewPanel : public Platform::Component
{
public:
    struct UnlockedAsset
    {
        std::string userId;
        std::string assetId;
    };

    Platform::Ref<Platform::SceneObject> messagePanel; // covers the page's place until it is there
    Platform::Ref<Platform::Text> message;

    IWebViews* webViews = nullptr; // of the system
    std::function<bool()> isNetworkReachable = [] { return true; };
    AvatarEditorConfig urlConfig;

    Platform::Event<const std::string&> onAvatarCreated; // the address of its model
    Platform::Event<const std::string&> onUserSet;       // the user's id, as the next one
    Platform::Event<const std::string&> onUserAuthorized;
    Platform::Event<const UnlockedAsset&> onAssetUnlock;

    // The page is loaded once; later it is only shown again.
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
    bool _isLoaded = false; // and the bridge script is installed
};

WebViewPanel& BuildWebViewPanel(Platform::SceneObject& root);
inline constexpr Platform::Template<WebViewPanel> k_webViewPanel{"WebViewPanel", BuildWebViewPanel};

} // namespace ZUB
