#pragma once

#include <functional>
#include <memory>
#include <string>

namespace ZUB
{

// A web page that the system draws over the game. Ends with this object.
class IWebView
{
public:
    // In pixels, from the screen's edges.
    struct Margins
    {
        int left = 0;
        int top = 0;
        int right = 0;
        int bottom = 0;

        friend bool operator==(const Margins&, const Margins&) = default;
    };

    virtual ~IWebView() = default;

    virtual void Load(const std::string& address) = 0;
    virtual void Reload() = 0;
    virtual void RunScript(const std::string& script) = 0;
    virtual void SetVisible(bool isVisible) = 0;
    virtual void SetMargins(const Margins& margins) = 0;
};

// What a page tells the game. Both are called on the main thread, and no longer once the view is destroyed.
struct WebViewEvents
{
    std::function<void()> loaded;
    // The origin is that of the page that speaks, such as "https://models.zub.example". It comes from the system: the
    // page can't make it up, as it can the message.
    std::function<void(const std::string& origin, const std::string& message)> messageReceived;
};

class IWebViews
{
public:
    virtual ~IWebViews() = default;
    // Null where the system has none.
    virtual std::unique_ptr<IWebView> Create(WebViewEvents events) = 0;
};

class NoWebViews final : public IWebViews
{
public:
    std::unique_ptr<IWebView> Create(WebViewEvents) override { return nullptr; }
};

} // namespace ZUB
