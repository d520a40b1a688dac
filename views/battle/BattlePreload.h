#pragma once

#include "platform/container/Scope.h"
#include "propagator/NodeGroupComposer.h"

#include <memory>

namespace ZUB
{

class IBattleNetworkAndTimeUpdater;
class ISimulationIdToAssetIdMapper;
struct BattleViewDefinition;

struct BattlePreloadInput
{
    template <typename T>
    using Value = std::shared_ptr<Propagator::IValue<std::shared_ptr<T>>>;

    std::shared_ptr<Propagator::IValue<bool>> isLoading; // the loading screen is shown
    Value<const BattleViewDefinition> battleViewDefinition;
    Value<const ISimulationIdToAssetIdMapper> mapper;
    Value<IBattleNetworkAndTimeUpdater> networkAndTimeUpdater;
};

// Keeps all content loaded that the battle can show, for as long as the group lasts. While the loading screen is shown,
// it also puts one of everything on the stage, out of sight, and tells the updater as soon as nothing is missing any
// more. What can't be loaded holds nobody up.
void PreloadBattle(Propagator::NodeGroupComposer& composer, const BattlePreloadInput& input, Platform::Scope& resolver);

} // namespace ZUB
