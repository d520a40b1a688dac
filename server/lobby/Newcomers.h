#pragma once

#include <map>
#include <string>

namespace ZUB
{

// A rate limit for new accounts by IP address, which a whole club may share. Times are in seconds, on the caller's
// clock.
class Newcomers
{
public:
    // Whether another account is allowed now. If so, it counts.
    bool Admit(const std::string& address, double now);

private:
    std::map<std::string, double> _refilledAt; // by address: when its quota is full again
};

} // namespace ZUB
