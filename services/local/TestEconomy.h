#pragma once

namespace ZUB
{

// For tests: a frozen copy of the economy, so that changes to the game's economy don't break them.
constexpr const char* k_testEconomy = "services/local/fixtures";

} // namespace ZUB
