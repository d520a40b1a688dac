#include "server/lobby/Newcomers.h"

#include <algorithm>

namespace ZUB
{

bool Newcomers::Admit(const std::string& address, double now)
{
    constexpr double k_most = 200;
    constexpr double k_rest = 24.0 * 60 * 60 / k_most; // seconds until one more is allowed
    std::erase_if(_restored, [now](const auto& entry) { return entry.second <= now; });
    const auto known = _restored.find(address);
    const double restored = (known == _restored.end() ? now : known->second) + k_rest;
    if (restored > now + k_most * k_rest)
        return false;
    _restored[address] = restored;
    return true;
}

} // namespace ZUB
