#include "battle/runtime/BattleTutorialStepModel.h"

#include <algorithm>

namespace ZUB
{

std::vector<int> BattleTutorialStepModel::GetTaskEventCounts() const
{
    const auto& step = _battleTutorialStep.Get();
    std::vector<int> counts(step ? step->tasks.size() : 0);
    for (std::size_t i = 0; i < counts.size(); i++)
        if (const int* count = _taskEventCounts.ReactiveDictionary()->Find(static_cast<int>(i)))
            counts[i] = *count;
    return counts;
}

void BattleTutorialStepModel::SetBattleTutorialStepData(const ZUB::BattleTutorialStep* step, int currentTick)
{
    _battleTutorialStep.Set(PartOfData(step));
    _taskEventCounts.ReactiveDictionary()->Clear();
    _pendingBattleTutorialTask.Set(PartOfData(step && !step->tasks.empty() ? &step->tasks.front() : nullptr));
    _lastTaskProgressTick.Set(currentTick);
}

void BattleTutorialStepModel::SetStatistics(const Statistics& statistics, int currentTick)
{
    const auto& step = _battleTutorialStep.Get();
    if (!step)
        return _lastTaskProgressTick.Set(currentTick);

    auto& counts = *_taskEventCounts.ReactiveDictionary();
    const BattleTutorialTask* pending = nullptr;
    bool hasProgressed = false;
    for (int i = 0; i < std::ssize(step->tasks); i++)
    {
        const BattleTutorialTask& task = step->tasks[static_cast<std::size_t>(i)];
        const int count = std::clamp(statistics.GetStatistics(task.expectedEvent), 0, task.ExpectedEventCount);
        if (const int* known = counts.Find(i); !known || *known != count)
        {
            counts.Set(i, count);
            hasProgressed = true;
        }
        if (!pending && count < task.ExpectedEventCount)
            pending = &task;
    }
    _pendingBattleTutorialTask.Set(PartOfData(pending));
    if (hasProgressed)
        _lastTaskProgressTick.Set(currentTick);
}

} // namespace ZUB
