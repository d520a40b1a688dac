#pragma once

#include <string>

namespace Platform
{

// Opens a URL in the player's browser or, without a display, logs it. Returns false for anything but a web address, so
// that links can also name things within the game.
bool OpenWebAddress(const std::string& address);

} // namespace Platform
