#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace ZUB
{

struct BattleState;

// Equal states have equal hashes on every machine, because this hashes the fields' values, not their memory.
std::uint64_t StateHash(const BattleState& state);

// A field's name, as in "CoreState.Battlers[0].Health.Value", and its value.
struct StateField
{
    std::string name;
    std::string value;

    bool operator==(const StateField&) const = default;
};

// Lists all fields of the state with their values, in the order of StateFields.
std::vector<StateField> DescribeState(const BattleState& state);

// Names the first field in which two states differ, with both values. Empty when they are equal.
std::string FirstDifference(const BattleState& a, const BattleState& b);

} // namespace ZUB
