#pragma once

#include "simulation/BattlerData.h"
#include "simulation/HitReactionSetData.h"
#include "simulation/StateData.h"

#include <algorithm>
#include <optional>
#include <vector>

namespace ZUB
{

// A record's id is its index.
template <typename T>
struct SimulationDatabase
{
    std::vector<T> entries;

    const T& Item(int index) const { return entries[index]; }
};

using BattlerDatabase = SimulationDatabase<BattlerData>;
using StateDatabase = SimulationDatabase<StateData>;
using ProjectileStateDatabase = SimulationDatabase<ProjectileStateData>;
using HitReactionSetDatabase = SimulationDatabase<HitReactionSetData>;
using CardDatabase = SimulationDatabase<CardData>;

// All authored data that a battle needs. Built once for each battle, then read by several threads and never changed.
struct BattleSimulationDatabases
{
    // Without this database, the battle has two battlers that stand still, with neither cards nor actions.
    std::optional<ZUB::BattlerDatabase> battlerDatabase;
    ZUB::StateDatabase stateDatabase;
    ZUB::ProjectileStateDatabase projectileStateDatabase;
    ZUB::HitReactionSetDatabase hitReactionSetDatabase;
    ZUB::CardDatabase cardDatabase;

    // How many of the battle's two battlers have data.
    int BattlerCount() const { return battlerDatabase ? std::min<int>(2, battlerDatabase->entries.size()) : 0; }
};

} // namespace ZUB
