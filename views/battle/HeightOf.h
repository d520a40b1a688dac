#pragma once

#include <string>
#include <vector>

namespace ZUB
{

struct BattleSimulationDatabases;
struct CoreState;
struct Hit;

// Where a blow lands on a body, in metres above the floor. States are named after the place that is struck.
float HeightOf(
    const Hit& hit, const CoreState& state, const BattleSimulationDatabases& databases,
    const std::vector<std::string>& stateIds);

} // namespace ZUB
