#pragma once

#include <string>

namespace Platform
{

// In the player's browser; without a display, in the log. Does nothing for what isn't a web address, so that links can
// also name things within the game. Says whether it was one.
bool OpenWebAddress(const std::string& address);

} // namespace Platform
