#pragma once

#include "simulation/BattlerCoreState.h"
#include "simulation/BattlerInputState.h"
#include "simulation/GameResult.h"
#include "simulation/GlobalBattleState.h"

#include <array>
#include <type_traits>
#include <vector>

namespace ZUB
{

struct CoreState
{
    CoreState() { projectiles.reserve(16); }

    ZUB::GlobalBattleState globalBattleState;
    ZUB::GameResult gameResult;
    std::array<BattlerCoreState, 2> battlers;
    std::vector<ProjectileCoreState> projectiles; // their order affects the simulation
};

// Everything that a battle keeps from tick to tick. A copy is a snapshot.
struct BattleState
{
    ZUB::CoreState coreState;
    ZUB::InputState inputState;

    void ResetStatistics()
    {
        for (BattlerCoreState& battler : coreState.battlers)
            battler.statistics.Reset();
    }
};

static_assert(std::is_trivially_copyable_v<GlobalBattleState>);
static_assert(std::is_trivially_copyable_v<GameResult>);
static_assert(std::is_trivially_copyable_v<BattlerCoreState>);
static_assert(std::is_trivially_copyable_v<ProjectileCoreState>);
static_assert(std::is_trivially_copyable_v<InputState>);

} // namespace ZUB
