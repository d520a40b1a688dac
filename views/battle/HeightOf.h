#pragma once

#include <string>
#include <vector>

namespace ZUB
{

struct BattleSimulationDatabases;
struct CoreState;
struct Hit;

// The height at which a blow lands, in metres above the floor. It follows from the name of the victim's state, such as
// "StaggerBelly".
float HeightOf(
    const Hit& hit, const CoreState& state, const BattleSimulationDatabases& databases,
    const std::vector<std::string>& stateIds);

} // namespace ZUB
