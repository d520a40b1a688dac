#include "platform/window/WebAddress.h"

#include "platform/base/Log.h"
#include "platform/base/Text.h"
#include "platform/window/Display.h"

#include <SDL2/SDL.h>

#include <algorithm>

namespace Platform
{

bool OpenWebAddress(const std::string& address)
{
    const bool isWeb = address.starts_with("https://") || address.starts_with("http://");
    if (!isWeb || std::ranges::any_of(address, [](unsigned char sign) { return sign <= ' ' || sign == 127; }))
        return false;
    // SDL passes the address to the desktop's URL handler as an argument, without a shell.
    if (!Display::ShownWindow() || SDL_OpenURL(address.c_str()) != 0)
        Log::Info(Format("Open {0}", address));
    return true;
}

} // namespace Platform
