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
    CoreState() { Projectiles.reserve(16); }

    ZUB::GlobalBattleState GlobalBattleState;
    ZUB::GameResult GameResult;
    std::array<BattlerCoreState, 2> Battlers;
    std::vector<ProjectileCoreState> Projectiles; // their order is part of the state
};

// Everything that a battle keeps from tick to tick. A copy is a snapshot.
struct BattleState
{
    ZUB::CoreState CoreState;
    ZUB::InputState InputState;

    void ResetStatistics()
    {
        for (BattlerCoreState& battler : CoreState.Battlers)
            battler.Statistics.Reset();
    }
};

static_assert(std::is_trivially_copyable_v<GlobalBattleState>);
static_assert(std::is_trivially_copyable_v<GameResult>);
static_assert(std::is_trivially_copyable_v<BattlerCoreState>);
static_assert(std::is_trivially_copyable_v<ProjectileCoreState>);
static_assert(std::is_trivially_copyable_v<InputState>);

} // namespace ZUB
