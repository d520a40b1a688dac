#pragma once

#include <array>
#include <iosfwd>
#include <string>

namespace ZUB
{
struct BattleDefinition;
struct BattleState;
} // namespace ZUB

// Who fights with what: a line for each.
void Introduce(const ZUB::BattleDefinition& definition, const std::array<std::string, 2>& names, std::ostream& out);

// The end of a battle in one line of JSON.
std::string Outcome(const ZUB::BattleState& state);
