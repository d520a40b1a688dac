#include "platform/async/AbandonedWaits.h"

namespace Platform
{

AbandonedWaits::AbandonedWaits() : _outer(std::exchange(s_current, this)) {}

AbandonedWaits::~AbandonedWaits()
{
    s_current = _outer;
    for (const auto& task : std::exchange(_tasks, {}))
        Add(*task);
}

void AbandonedWaits::Fail()
{
    for (const auto& task : std::exchange(_tasks, {}))
        if (task->status == TaskStatus::Pending)
            task->FailAbandoned();
}

void AbandonedWaits::Add(Detail::TaskState& task) noexcept
{
    if (s_current)
        s_current->_tasks.emplace_back(&task);
    else
        task.EndAbandonedWaiters();
}

} // namespace Platform
