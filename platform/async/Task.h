#pragma once

#include "platform/async/TaskState.h"

namespace Platform
{

// A task of any result type.
class AnyTask
{
public:
    TaskStatus Status() const { return _state->status; }
    bool HasEnded() const { return Status() != TaskStatus::Pending; }
    bool IsCompleted() const { return Status() == TaskStatus::Completed; }
    bool IsFailed() const { return Status() == TaskStatus::Failed; }
    bool IsCancelled() const { return Status() == TaskStatus::Cancelled; }

    // Null unless the task failed.
    const std::exception_ptr& Exception() const { return _state->exception; }

    // Fire and forget: the task runs on without being awaited. A failure is logged, a cancellation isn't.
    void Forget() const { _state->LogFailure(); }

    // For code that waits without co_await.
    Detail::TaskState& State() const { return *_state; }

protected:
    explicit AnyTask(Detail::TaskState& state) : _state(&state) {}

    Detail::Shared<Detail::TaskState> _state;
};

// An asynchronous operation that ends with a T, a failure or a cancellation, like a shared future. As the return type
// of a coroutine it starts at once and runs to its first real wait. `co_await task` gives the result or throws what
// ended the task. Copies refer to the same task, and each may be awaited. For the main thread.
template <typename T = void>
class [[nodiscard]] Task : public AnyTask
{
public:
    using promise_type = Detail::TaskPromise<T>;
    using Value = Detail::ValueOf<T>;

    // For code that completes tasks without a coroutine or CompletionSource.
    explicit Task(Detail::TaskResult<T>& state) : AnyTask(state) {}

    // A completed task.
    Task()
        requires std::is_void_v<T>
        : AnyTask(Detail::CompletedState())
    {}

    static Task FromResult(Value result)
    {
        auto& state = *new Detail::TaskResult<T>;
        Task task(state);
        state.value.emplace(std::move(result));
        state.status = TaskStatus::Completed;
        return task;
    }
    static Task FromException(std::exception_ptr exception)
    {
        Task task(*new Detail::TaskResult<T>);
        task._state->exception = std::move(exception);
        task._state->status = TaskStatus::Failed;
        return task;
    }
    static Task FromCancelled()
    {
        Task task(*new Detail::TaskResult<T>);
        task._state->status = TaskStatus::Cancelled;
        return task;
    }

    // The result of a task that has ended. Throws what `co_await` would throw.
    const Value& Result() const
        requires(!std::is_void_v<T>)
    {
        _state->ThrowUnlessCompleted();
        return *static_cast<Detail::TaskResult<T>&>(*_state).value;
    }

    // A move-only result goes to a single waiter: `co_await std::move(task)`.
    auto operator co_await() const& { return Detail::ResultAwaiter<T, false>(_state); }
    auto operator co_await() && { return Detail::ResultAwaiter<T, true>(std::move(_state)); }
};

inline Task<> CompletedTask() { return {}; }

} // namespace Platform
