#pragma once

#include <string>

namespace ZUB
{

// How many coins, drops or cards a pack of the store holds, for the texts that promise them. Throws std::runtime_error
// for a pack that isn't sold.
int PackContents(const std::string& pack);

} // namespace ZUB
