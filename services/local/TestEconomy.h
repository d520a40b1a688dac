#pragma once

namespace ZUB
{

// For tests: what the backend gives and asks, as it once was. No change of the economy reaches it.
constexpr const char* k_testEconomy = "services/local/fixtures";

} // namespace ZUB
