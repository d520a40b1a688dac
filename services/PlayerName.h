#pragma once

#include <string_view>

namespace ZUB
{

// Whether this is a valid player name: 3 to 25 UTF-16 code units, something visible, no line breaks and no piles of
// accents.
bool IsPlayerName(std::string_view name);

} // namespace ZUB
