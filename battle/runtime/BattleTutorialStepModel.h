#pragma once

#include "battle/content/BattleTutorialData.h"
#include "propagator/ModelBase.h"
#include "propagator/SharedValue.h"

namespace ZUB
{

class IBattleTutorialStepModel
{
public:
    virtual ~IBattleTutorialStepModel() = default;

    // The tick in which the player last made progress in the step.
    virtual int GetLastTaskProgressTick() const = 0;
    // How often the player has done each of the step's tasks.
    virtual std::vector<int> GetTaskEventCounts() const = 0;

    virtual void SetTutorialBattleData(std::shared_ptr<const BattleTutorialData> data) = 0;
    // The step has to be part of the tutorial data that was set last, or null for none.
    virtual void SetBattleTutorialStepData(const BattleTutorialStep* step, int currentTick) = 0;
    // To be called every frame with the statistics of the tutorial's player.
    virtual void SetStatistics(const Statistics& statistics, int currentTick) = 0;
};

class IObservableBattleTutorialStepModel
{
public:
    virtual ~IObservableBattleTutorialStepModel() = default;
    virtual const SharedValue<std::shared_ptr<const ZUB::BattleTutorialData>>& BattleTutorialData() const = 0;
    virtual const SharedValue<std::shared_ptr<const ZUB::BattleTutorialStep>>& BattleTutorialStep() const = 0;
    // The first task that isn't done yet; null when all are done.
    virtual const SharedValue<std::shared_ptr<const BattleTutorialTask>>& PendingBattleTutorialTask() const = 0;
    // The keys are the tasks' indices in the step.
    virtual const std::shared_ptr<Propagator::IValueMap<int, int>>& TaskEventCounts() const = 0;
    virtual const SharedValue<int>& LastTaskProgressTick() const = 0;
};

// The tutorial step that is shown, and the player's progress in it.
class BattleTutorialStepModel final : public Propagator::ModelBase,
                                      public IBattleTutorialStepModel,
                                      public IObservableBattleTutorialStepModel
{
public:
    using ModelBase::ModelBase;

    int GetLastTaskProgressTick() const override { return _lastTaskProgressTick.Get(); }
    std::vector<int> GetTaskEventCounts() const override;
    void SetTutorialBattleData(std::shared_ptr<const ZUB::BattleTutorialData> data) override
    {
        _battleTutorialData.Set(std::move(data));
    }
    void SetBattleTutorialStepData(const ZUB::BattleTutorialStep* step, int currentTick) override;
    void SetStatistics(const Statistics& statistics, int currentTick) override;

    const SharedValue<std::shared_ptr<const ZUB::BattleTutorialData>>& BattleTutorialData() const override
    {
        return _battleTutorialData.Value();
    }
    const SharedValue<std::shared_ptr<const ZUB::BattleTutorialStep>>& BattleTutorialStep() const override
    {
        return _battleTutorialStep.Value();
    }
    const SharedValue<std::shared_ptr<const BattleTutorialTask>>& PendingBattleTutorialTask() const override
    {
        return _pendingBattleTutorialTask.Value();
    }
    const std::shared_ptr<Propagator::IValueMap<int, int>>& TaskEventCounts() const override
    {
        return _taskEventCounts.ValueMap();
    }
    const SharedValue<int>& LastTaskProgressTick() const override { return _lastTaskProgressTick.Value(); }

private:
    // A pointer to a part of the tutorial data that also keeps the data alive.
    template <typename T>
    std::shared_ptr<const T> PartOfData(const T* part) const
    {
        return {part ? _battleTutorialData.Get() : nullptr, part};
    }

    Field<std::shared_ptr<const ZUB::BattleTutorialData>> _battleTutorialData{*this};
    Field<std::shared_ptr<const ZUB::BattleTutorialStep>> _battleTutorialStep{*this};
    Field<std::shared_ptr<const BattleTutorialTask>> _pendingBattleTutorialTask{*this};
    MapField<int, int> _taskEventCounts{*this};
    Field<int> _lastTaskProgressTick{*this};
};

} // namespace ZUB
