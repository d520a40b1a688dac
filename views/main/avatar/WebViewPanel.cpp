#include "views/main/avatar/WebViewPanel.h"

#include "avatars/AvatarRecords.h"
#include "platform/base/Log.h"
#include "platform/drawing/Image.h"
#include "platform/localization/LocalizedText.h"
#include "platform/scene/Screen.h"
#include "platform/text/Text.h"
#include "views/widgets/Style.h"

#include <nlohmann/json.hpp>

#include <algorithm>
#include <cctype>

namespace ZUB
{

using namespace Platform;

namespace
{

using Json = nlohmann::json;

std::string Escaped(std::string_view text)
{
    constexpr const char* k_digits = "0123456789ABCDEF";
    std::string escaped;
    for (const char c : text)
    {
        const auto byte = static_cast<unsigned char>(c);
        if (std::isalnum(byte) || c == '-' || c == '_' || c == '.' || c == '~')
            escaped += c;
        else
            (escaped += '%') += {k_digits[byte >> 4], k_digits[byte & 15]};
    }
    return escaped;
}

// Subscribes to all events of the editor and forwards them to the app. Only exchanges messages with the editor's
// origin.
std::string BridgeScript()
{
    return "(() => { const origin = '" + std::string(k_avatarEditorOrigin) + R"(';
document.cookie = 'webview=true';
window.gameBridge = {call: text => {
    if (window.webkit && window.webkit.messageHandlers && window.webkit.messageHandlers.gameControl)
        window.webkit.messageHandlers.gameControl.postMessage(text);
    else
        window.location = 'game:' + text;
}};
const listen = event => {
    if (event.origin !== origin)
        return;
    try {
        if (JSON.parse(event.data).source === 'readyplayerme')
            window.gameBridge.call(event.data);
    } catch (error) {}
};
window.removeEventListener('message', window.gameListener);
window.gameListener = listen;
window.addEventListener('message', listen);
window.postMessage(JSON.stringify({target: 'readyplayerme', type: 'subscribe', eventName: 'v1.**'}), origin);
})();)";
}

} // namespace

std::string AvatarEditorConfig::Address(std::string_view loginToken) const
{
    std::string address = std::string(k_avatarEditorOrigin) + "/" + (language.empty() ? "" : Escaped(language) + "/") +
                          "avatar?frameApi&token=" + Escaped(loginToken);
    if (clearCache)
        address += "&clearCache";
    if (gender != OutfitGender::None)
        address += "&gender=" + std::string(TextOf(gender));
    if (bodyType != BodyType::None)
        address += "&bodyType=" + std::string(TextOf(bodyType));
    return address;
}

void WebViewPanel::LoadWebView(std::string_view loginToken)
{
    if (!_webView && webViews)
    {
        _webView = webViews->Create(
            {.loaded = Call<&WebViewPanel::OnLoaded>(*this),
             .messageReceived = Call<&WebViewPanel::OnWebMessageReceived>(*this)});
        if (_webView)
            _webView->Load(urlConfig.Address(loginToken));
    }
    Localized(*message).SetReference(
        "Core", !_webView              ? "avatar.web-not-supported"
                : isNetworkReachable() ? "avatar.web-loading"
                                       : "avatar.web-no-network");
    SetVisible(true);
    SetScreenPadding();
}

void WebViewPanel::ReloadWithLoginToken(std::string_view loginToken)
{
    if (!_webView)
        return;
    _isLoaded = false;
    _webView->Load(urlConfig.Address(loginToken));
}

void WebViewPanel::SetVisible(bool isVisible)
{
    messagePanel->SetActive(isVisible);
    if (_webView)
        _webView->SetVisible(isVisible);
}

void WebViewPanel::HideAndClearCache()
{
    if (urlConfig.clearCache && _webView)
    {
        _isLoaded = false;
        _webView->Reload();
    }
    SetVisible(false);
}

void WebViewPanel::OnUpdate()
{
    if (_webView && messagePanel->IsSwitchedOn())
        SetScreenPadding();
}

void WebViewPanel::SetScreenPadding()
{
    const auto corners = Object().WorldCorners();
    const Vector2 screen = CurrentScreen().size;
    const IWebView::Margins margins{
        static_cast<int>(corners[0].x), static_cast<int>(screen.y - corners[2].y),
        static_cast<int>(screen.x - corners[2].x), static_cast<int>(corners[0].y)};
    if (_webView && margins != std::exchange(_margins, margins))
        _webView->SetMargins(margins);
}

void WebViewPanel::OnLoaded()
{
    if (std::exchange(_isLoaded, true))
        return;
    Log::Info("WebViewPanel: --- WebView Loaded.");
    _webView->RunScript(BridgeScript());
}

// Checks the origin that the system reports, because a page could write any origin into its message.
void WebViewPanel::OnWebMessageReceived(const std::string& origin, const std::string& text)
{
    if (origin != k_avatarEditorOrigin)
        return Log::Warning("WebViewPanel: --- A message of another page is ignored");
    const Json json = Json::parse(text, nullptr, false);
    const auto find = [](const Json& parent, const char* name) {
        const auto found = parent.is_object() ? parent.find(name) : parent.end();
        return parent.is_object() && found != parent.end() ? *found : Json();
    };
    const auto read = [&](const Json& parent, const char* name) {
        const Json value = find(parent, name);
        return value.is_string() ? value.get<std::string>() : std::string();
    };
    if (!json.is_object())
        return Log::Warning("WebViewPanel: --- Message is not JSON"); // the text isn't logged: it could be anything

    const Json data = find(json, "data");
    const std::string name = read(json, "eventName");
    Log::Info("WebViewPanel: --- WebView Message: " + name);
    if (name == "v1.avatar.exported")
    {
        const Ref panel(*this); // a listener may destroy the panel
        onAvatarCreated.Raise(read(data, "url"));
        if (panel)
            HideAndClearCache();
    }
    else if (name == "v1.user.set")
        onUserSet.Raise(read(data, "id"));
    else if (name == "v1.user.authorized")
        onUserAuthorized.Raise(read(data, "id"));
    else if (name == "v1.asset.unlock")
        onAssetUnlock.Raise({read(data, "userId"), read(data, "assetId")});
}

WebViewPanel& BuildWebViewPanel(SceneObject& root)
{
    Fill().Apply(root);
    auto& panel = root.Add<WebViewPanel>();
    panel.messagePanel = AddPanel(root, Fill()).Object();
    panel.message = AddText(*panel.messagePanel, Fill().Inset(60, 60), Type::strong, "avatar.web-loading");
    panel.messagePanel->SetActive(false);
    return panel;
}

} // namespace ZUB
