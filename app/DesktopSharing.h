#pragma once

#include "platform/window/Window.h"
#include "services/Sharing.h"

namespace ZUB
{

// A desktop has a clipboard, but no share sheet.
class DesktopSharing final : public ISharing
{
public:
    Platform::Task<bool> Share(std::string) override { return Platform::Task<bool>::FromResult(false); }
    std::string ClipboardText() const override { return Platform::Window::ClipboardText(); }
    void SetClipboardText(const std::string& text) override { Platform::Window::SetClipboardText(text); }
};

} // namespace ZUB
