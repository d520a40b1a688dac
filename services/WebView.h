#pragma once

#include <functional>
#include <memory>
#include <string>

namespace ZUB
{

// A web page that the system draws over the game. The destructor closes it.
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

// Callbacks for a page's events, on the main thread. Neither is called after the view is destroyed.
struct WebViewEvents
{
    std::function<void()> loaded;
    // The origin is the sending page's, such as "https://models.zub.example". The system reports it, so unlike the
    // message it can't be forged.
    std::function<void(const std::string& origin, const std::string& message)> messageReceived;
};

class IWebViews
{
public:
    virtual ~IWebViews() = default;
    // Null if the system has no web view.
    virtual std::unique_ptr<IWebView> Create(WebViewEvents events) = 0;
};

class NoWebViews final : public IWebViews
{
public:
    std::unique_ptr<IWebView> Create(WebViewEvents) override { return nullptr; }
};

} // namespace ZUB
