#pragma once

#include "propagator/SharedValue.h"

#include <memory>

namespace Platform
{
class Notifier;
}

namespace ZUB
{

class BattleModel;
class ISimulationIdToAssetIdMapper;

struct ConfirmedTick
{
    const ZUB::BattleModel& battleModel; // right after the tick
    const ISimulationIdToAssetIdMapper* mapper;
};

struct PredictedTick
{
    const ZUB::BattleModel& battleModel;
    const ISimulationIdToAssetIdMapper* mapper;
    float factor; // how much of the tick to show, 0 to 1
};

// The running battle as its views see it. In each frame step, the streams notify in this order: RollbackToSnapshot,
// each TickConfirmed, CreateSnapshot if any tick was confirmed, each TickPredicted, CompleteFrame.
class IObservableBattleSimulationModel
{
public:
    virtual ~IObservableBattleSimulationModel() = default;

    virtual const SharedValue<std::shared_ptr<const ISimulationIdToAssetIdMapper>>&
    SimulationIdToAssetIdMapper() const = 0;
    // The battle clock's frame when the model was last updated. The simulation may have run fewer ticks.
    virtual const SharedValue<int>& CurrentLogicTick() const = 0;
    // Null before the battle is created. Notifies after every frame step, because the battle's state has changed.
    virtual const SharedValue<std::shared_ptr<const ZUB::BattleModel>>& BattleModel() const = 0;
    // The tick that is due. Counts up to 0 before the battle begins.
    virtual const SharedValue<int>& AdjustedFrame() const = 0;

    virtual Platform::IStream<ConfirmedTick>& TickConfirmed() = 0;
    virtual Platform::IStream<PredictedTick>& TickPredicted() = 0;
    virtual Platform::Notifier& RollbackToSnapshot() = 0;
    virtual Platform::Notifier& CreateSnapshot() = 0;
    virtual Platform::IStream<const ZUB::BattleModel*>& CompleteFrame() = 0;
};

} // namespace ZUB
