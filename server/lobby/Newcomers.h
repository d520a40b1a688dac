#pragma once

#include <map>
#include <string>

namespace ZUB
{

// Limits how many new accounts come from one address, which a whole club may share. Times are in seconds, on the
// caller's clock.
class Newcomers
{
public:
    // Whether there is room for another one, who then takes it.
    bool Admit(const std::string& address, double now);

private:
    std::map<std::string, double> _restored; // by address: when it will have all its room again
};

} // namespace ZUB
