#pragma once

namespace ZUB
{

// For tests: a frozen copy of the economy, so that changes of the game's own don't break them.
constexpr const char* k_testEconomy = "services/local/fixtures";

} // namespace ZUB
