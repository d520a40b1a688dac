#pragma once

#include <cstdint>

namespace ZUB
{

// A hash of how the recorded battles end. Games with different rules versions would desync. The test of the recorded
// battles fails when this is out of date.
constexpr std::uint64_t k_rulesVersion = 6910411580172668757U;

} // namespace ZUB
