#include "platform/async/Task.h"

#include "platform/async/AbandonedWaits.h"
#include "platform/async/Failure.h"

#include <stdexcept>

namespace Platform::Detail
{
namespace
{

// Destroys coroutines that can never resume. Each may strand the coroutines that wait for it: these are queued instead
// of destroyed recursively, so that a long chain can't overflow the stack.
void EndStranded(LinkList<TaskWaiter>& waiters) noexcept
{
    static LinkList<TaskWaiter> stranded;
    static bool isRunning = false;

    stranded.Append(waiters);
    if (std::exchange(isRunning, true))
        return;
    while (TaskWaiter* waiter = stranded.TakeFirst())
        waiter->coroutine.destroy();
    isRunning = false;
}

} // namespace

void TaskState::End(TaskStatus ending) noexcept
{
    const Shared keep(this);
    status = ending;
    ResumeAllButLast().resume();
}

std::coroutine_handle<> TaskState::EndCoroutine(std::coroutine_handle<> coroutine, TaskStatus ending) noexcept
{
    const Shared keep(this);
    status = ending;
    coroutine.destroy();
    return ResumeAllButLast();
}

std::coroutine_handle<> TaskState::ResumeAllButLast() noexcept
{
    if (_logsFailure)
        LogFailure();
    while (TaskWaiter* waiter = waiters.TakeFirst())
    {
        const auto coroutine = waiter->coroutine;
        if (waiters.IsEmpty())
            return coroutine;
        coroutine.resume();
    }
    return std::noop_coroutine();
}

void TaskState::AddWaiter(TaskWaiter& waiter) noexcept
{
    waiters.AddLast(waiter);
    if (_producers == 0)
        AbandonedWaits::Add(*this);
}

void TaskState::FailAbandoned() noexcept
{
    TakeOutWaitersForOthers();
    exception = std::make_exception_ptr(std::logic_error("Nobody can end this wait any more."));
    End(TaskStatus::Failed);
}

void TaskState::EndAbandonedWaiters() noexcept
{
    TakeOutWaitersForOthers();
    EndStranded(waiters);
}

void TaskState::TakeOutWaitersForOthers() noexcept
{
    LinkList<TaskWaiter> remaining;
    while (TaskWaiter* waiter = waiters.TakeFirst())
        if (!waiter->alternatives || --*waiter->alternatives == 0)
            remaining.AddLast(*waiter);
    waiters.Append(remaining);
}

void TaskState::ThrowUnlessCompleted() const
{
    switch (status)
    {
    case TaskStatus::Completed:
        return;
    case TaskStatus::Failed:
        std::rethrow_exception(exception);
    case TaskStatus::Cancelled:
        throw OperationCancelled();
    case TaskStatus::Pending:
        throw std::logic_error("The task hasn't ended yet.");
    }
}

void TaskState::LogFailure() noexcept
{
    _logsFailure = true;
    if (status == TaskStatus::Failed)
        Platform::LogFailure("A task failed", exception);
}

void TaskState::RemoveProducer() noexcept
{
    if (--_producers > 0)
        return;
    if (status == TaskStatus::Pending && !waiters.IsEmpty())
        AbandonedWaits::Add(*this);
    RemoveHolder();
}

TaskResult<void>& CompletedState()
{
    // Never freed, because statics may still use the task while the program ends.
    static const Task<>& task = *new Task<>(Task<>::FromResult({}));
    return static_cast<TaskResult<void>&>(task.State());
}

TaskStatus EndingByException(std::exception_ptr& exception) noexcept
{
    try
    {
        throw;
    }
    catch (const OperationCancelled&)
    {
        return TaskStatus::Cancelled;
    }
    catch (...)
    {
        exception = std::current_exception();
        return TaskStatus::Failed;
    }
}

} // namespace Platform::Detail
