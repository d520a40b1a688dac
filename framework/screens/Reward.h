#pragma once

#include <string>

namespace ZUB
{

struct Reward
{
    std::string rewardItemId; // what is given: a catalogue item or a currency
    int amount = 0;

    friend bool operator==(const Reward&, const Reward&) = default;
};

} // namespace ZUB
