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

// Keeps all content loaded that the battle can show, for as long as the node group exists. While the loading screen is
// shown, it also instantiates each model and effect off screen, and tells the updater as soon as no load is pending.
// Failed loads don't delay the start.
void PreloadBattle(Propagator::NodeGroupComposer& composer, const BattlePreloadInput& input, Platform::Scope& resolver);

} // namespace ZUB
