#pragma once

#include "simulation/StateData.h"

namespace ZUB
{

class IAssetIdToSimulationIdMapper;
class ProjectileState;
class State;

// A state's tracks as one list of keyframes.
StateData CreateStateData(const State& state, const IAssetIdToSimulationIdMapper& ids);
ProjectileStateData CreateProjectileStateData(const ProjectileState& state, const IAssetIdToSimulationIdMapper& ids);

} // namespace ZUB
