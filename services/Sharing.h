#pragma once

#include "platform/async/Task.h"

#include <string>

namespace ZUB
{

// How a text leaves the game, and how one comes in.
class ISharing
{
public:
    virtual ~ISharing() = default;

    // Lets the player choose where the text goes, and ends when that is done. False where the device can't.
    virtual Platform::Task<bool> Share(std::string text) = 0;

    virtual std::string ClipboardText() const = 0;
    virtual void SetClipboardText(const std::string& text) = 0;
};

// Where the device can't share, the clipboard takes the text. The result says whether it did: the player sees nothing
// of that.
inline Platform::Task<bool> ShareOrCopy(ISharing& sharing, std::string text)
{
    if (co_await sharing.Share(text))
        co_return false;
    sharing.SetClipboardText(text);
    co_return true;
}

} // namespace ZUB
