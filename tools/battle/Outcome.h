#pragma once

#include <array>
#include <iosfwd>
#include <string>

namespace ZUB
{
struct BattleDefinition;
struct BattleState;
} // namespace ZUB

// Prints a line for each player with the level, the move set and the deck.
void Introduce(const ZUB::BattleDefinition& definition, const std::array<std::string, 2>& names, std::ostream& out);

// The end of a battle in one line of JSON.
std::string Outcome(const ZUB::BattleState& state);
