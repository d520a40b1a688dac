#pragma once

#include <string_view>

namespace ZUB
{

// Whether this is a valid player name: 3 to 25 UTF-16 code units, something visible, no line breaks, and at most 3
// combining marks on a letter.
bool IsPlayerName(std::string_view name);

} // namespace ZUB
