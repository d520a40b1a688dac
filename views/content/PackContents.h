#pragma once

#include <string>

namespace ZUB
{

// The number of coins, drops or cards in a pack, for texts that mention it. Throws std::runtime_error if the catalogue
// has no such pack.
int PackContents(const std::string& pack);

} // namespace ZUB
