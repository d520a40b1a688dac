#pragma once

#include "platform/async/Task.h"

#include <string>

namespace ZUB
{

// The system's share sheet and clipboard.
class ISharing
{
public:
    virtual ~ISharing() = default;

    // Opens the share sheet and completes when it is closed. False if the device has none.
    virtual Platform::Task<bool> Share(std::string text) = 0;

    virtual std::string ClipboardText() const = 0;
    virtual void SetClipboardText(const std::string& text) = 0;
};

// Shares the text, or copies it to the clipboard if the device can't share. True if it was copied, so that
// the caller can tell the player.
inline Platform::Task<bool> ShareOrCopy(ISharing& sharing, std::string text)
{
    if (co_await sharing.Share(text))
        co_return false;
    sharing.SetClipboardText(text);
    co_return true;
}

} // namespace ZUB
