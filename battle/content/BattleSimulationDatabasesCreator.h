#pragma once

#include "simulation/BattleSimulationDatabases.h"

namespace ZUB
{

class IAssetsDatabase;
class IAssetIdToSimulationIdMapper;
class ProjectileState;
class State;
struct BattleDefinition;

class IBattleSimulationDatabasesCreator
{
public:
    virtual ~IBattleSimulationDatabasesCreator() = default;

    virtual BattleSimulationDatabases
    Create(const BattleDefinition& battleDefinition, const IAssetsDatabase& assetsDatabase) const = 0;
};

// Turns authored content into what the simulation reads. Throws when a battler's move set isn't loaded.
class BattleSimulationDatabasesCreator final : public IBattleSimulationDatabasesCreator
{
public:
    BattleSimulationDatabases
    Create(const BattleDefinition& battleDefinition, const IAssetsDatabase& assetsDatabase) const override;
};

// A state's tracks as one list of keyframes.
StateData CreateStateData(const State& state, const IAssetIdToSimulationIdMapper& ids);
ProjectileStateData CreateProjectileStateData(const ProjectileState& state, const IAssetIdToSimulationIdMapper& ids);

} // namespace ZUB
