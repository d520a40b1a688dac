#pragma once

#include "simulation/BattleSimulationDatabases.h"

namespace ZUB
{

class IAssetsDatabase;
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

} // namespace ZUB
