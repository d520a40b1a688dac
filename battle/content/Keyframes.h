#pragma once

#include "simulation/StateData.h"

namespace ZUB
{

class IAssetIdToSimulationIdMapper;
class ProjectileState;
class State;

// These merge all tracks of a state into one list of keyframes.
StateData CreateStateData(const State& state, const IAssetIdToSimulationIdMapper& ids);
ProjectileStateData CreateProjectileStateData(const ProjectileState& state, const IAssetIdToSimulationIdMapper& ids);

} // namespace ZUB
