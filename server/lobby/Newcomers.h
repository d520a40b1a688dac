#pragma once

#include <map>
#include <string>

namespace ZUB
{

// Limits how many accounts are created from one IP address per day. The limit is high, because a whole club may share
// an address. Times are in seconds, on the caller's clock.
class Newcomers
{
public:
    // Whether the address may create another account now. If so, that account counts towards the limit.
    bool Admit(const std::string& address, double now);

private:
    std::map<std::string, double> _refilledAt; // when each address has its full quota again
};

} // namespace ZUB
