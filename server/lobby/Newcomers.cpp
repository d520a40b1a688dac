#include "server/lobby/Newcomers.h"

#include <algorithm>

namespace ZUB
{

bool Newcomers::Admit(const std::string& address, double now)
{
    constexpr double k_max = 200;
    constexpr double k_rest = 24.0 * 60 * 60 / k_max; // seconds until the address may create one more account
    std::erase_if(_refilledAt, [now](const auto& entry) { return entry.second <= now; });
    const auto known = _refilledAt.find(address);
    const double restored = (known == _refilledAt.end() ? now : known->second) + k_rest;
    if (restored > now + k_max * k_rest)
        return false;
    _refilledAt[address] = restored;
    return true;
}

} // namespace ZUB
