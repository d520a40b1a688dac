#pragma once

#include <cstdint>

namespace ZUB
{

// Identifies the simulation's rules by a hash of how the recorded battles end. Clients with different versions would
// desync. RecordedBattleTest fails if the version is stale.
constexpr std::uint64_t k_rulesVersion = 6910411580172668757U;

} // namespace ZUB
