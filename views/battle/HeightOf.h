#pragma once

#include <string>
#include <vector>

namespace ZUB
{

struct BattleSimulationDatabases;
struct CoreState;
struct Hit;

// Where a blow lands on a body, in metres above the floor. Found by the name of the victim's state, which says where
// the body is struck.
float HeightOf(
    const Hit& hit, const CoreState& state, const BattleSimulationDatabases& databases,
    const std::vector<std::string>& stateIds);

} // namespace ZUB
