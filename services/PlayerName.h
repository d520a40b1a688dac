#pragma once

#include <string_view>

namespace ZUB
{

// Whether a player may be called so: 3 to 25 characters, counted in UTF-16 units, that can be seen and stay in their
// line.
bool IsPlayerName(std::string_view name);

} // namespace ZUB
