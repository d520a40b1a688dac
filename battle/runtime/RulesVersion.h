#pragma once

#include <cstdint>

namespace ZUB
{

// How the recorded battles end, in one number: a game with another one would see another fight. Their test notices when
// it changes.
constexpr std::uint64_t k_rulesVersion = 6910411580172668757U;

} // namespace ZUB
