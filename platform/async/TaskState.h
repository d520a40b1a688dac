#pragma once

#include "platform/async/CancellationToken.h"
#include "platform/async/Link.h"
#include "platform/async/Shared.h"

#include <concepts>
#include <coroutine>
#include <exception>
#include <optional>
#include <type_traits>
#include <utility>
#include <variant>

namespace Platform
{

template <typename T>
class Task;

enum class TaskStatus : unsigned char
{
    Pending,
    Completed,
    Failed,
    Cancelled
};

} // namespace Platform

// The implementation of tasks. For their use, see Task.h and CompletionSource.h.
namespace Platform::Detail
{

// A suspended coroutine that waits for a task.
struct TaskWaiter : Link<TaskWaiter>
{
    std::coroutine_handle<> coroutine;
    // For WhenAny: how many of its tasks can still end.
    int* alternatives = nullptr;
};

// The shared state of a task's copies, its waiters and its producers.
class TaskState : public RefCounted
{
public:
    // Ends the task and resumes its waiters in the order in which they came.
    void End(TaskStatus ending) noexcept;

    // For a pending task. If it has no producers left, the waiter's coroutine may be destroyed inside this call.
    void AddWaiter(TaskWaiter& waiter) noexcept;

    // Destroys the coroutine's frame, then ends the task. Returns the last waiter for the caller to resume.
    std::coroutine_handle<> EndCoroutine(std::coroutine_handle<> coroutine, TaskStatus ending) noexcept;

    void ThrowUnlessCompleted() const;
    // Logs the task's failure, now or as soon as it fails.
    void LogFailure() noexcept;

    // Only producers can end the task. If the last one is released before that, the coroutines that wait for
    // the task fail (see AbandonedWaits.h).
    void AddProducer()
    {
        if (_producers++ == 0)
            AddHolder();
    }
    void RemoveProducer() noexcept;

    TaskStatus status = TaskStatus::Pending;
    std::exception_ptr exception;
    LinkList<TaskWaiter> waiters;

    // For a pending task without producers. Coroutines that wait for other tasks too (WhenAny) keep waiting.
    void FailAbandoned() noexcept;
    void EndAbandonedWaiters() noexcept;

private:
    std::coroutine_handle<> ResumeAllButLast() noexcept;
    void TakeOutWaitersForOthers() noexcept;

    bool _logsFailure = false;
    std::uint32_t _producers = 0;
};

template <typename T>
struct TaskPromise;

template <typename T>
using ValueOf = std::conditional_t<std::is_void_v<T>, std::monostate, T>;

template <typename T>
class TaskResult : public TaskState
{
public:
    std::optional<ValueOf<T>> value;
};

// A completed task without a result, shared by all callers.
TaskResult<void>& CompletedState();

// Whether the exception that is being handled is a cancellation or a failure. A failure is stored in `exception`.
TaskStatus EndingByException(std::exception_ptr& exception) noexcept;

template <typename T>
class TaskPromiseBase
{
public:
    TaskPromiseBase() { _state.AddProducer(); }
    ~TaskPromiseBase() { _state.RemoveProducer(); }
    TaskPromiseBase(const TaskPromiseBase&) = delete;
    TaskPromiseBase& operator=(const TaskPromiseBase&) = delete;

    Task<T> get_return_object() { return Task<T>(State()); }
    std::suspend_never initial_suspend() const noexcept { return {}; }
    void unhandled_exception() noexcept { _ending = EndingByException(State().exception); }

    auto final_suspend() const noexcept
    {
        struct Finish
        {
            bool await_ready() const noexcept { return false; }
            std::coroutine_handle<> await_suspend(std::coroutine_handle<TaskPromise<T>> coroutine) const noexcept
            {
                auto& promise = coroutine.promise();
                return promise._state.EndCoroutine(coroutine, promise._ending);
            }
            void await_resume() const noexcept {}
        };
        return Finish{};
    }

protected:
    TaskResult<T>& State() const { return _state; }

private:
    TaskResult<T>& _state = *new TaskResult<T>;
    TaskStatus _ending = TaskStatus::Completed;
};

template <typename T>
struct TaskPromise : TaskPromiseBase<T>
{
    template <typename Value = T>
    void return_value(Value&& value)
    {
        this->State().value.emplace(std::forward<Value>(value));
    }
};

template <>
struct TaskPromise<void> : TaskPromiseBase<void>
{
    void return_void() noexcept {}
};

// The part of ResultAwaiter that is the same for all results.
class TaskAwaiter
{
public:
    explicit TaskAwaiter(Shared<TaskState> state) : _state(std::move(state)) {}

    bool await_ready() const noexcept { return _state->status != TaskStatus::Pending; }
    void await_suspend(std::coroutine_handle<> coroutine) noexcept
    {
        _waiter.coroutine = coroutine;
        _state->AddWaiter(_waiter);
    }

protected:
    Shared<TaskState> _state;

private:
    TaskWaiter _waiter;
};

template <typename T, bool takesResult>
class ResultAwaiter : public TaskAwaiter
{
public:
    using TaskAwaiter::TaskAwaiter;

    T await_resume()
    {
        _state->ThrowUnlessCompleted();
        if constexpr (!std::is_void_v<T>)
        {
            static_assert(takesResult || std::copy_constructible<T>, "Can't be copied: co_await std::move(task)");
            T& value = *static_cast<TaskResult<T>&>(*_state).value;
            if constexpr (!std::copy_constructible<T>)
                return std::move(value);
            else if (takesResult && _state->HasOneHolder())
                return std::move(value);
            else
                return value;
        }
    }
};

} // namespace Platform::Detail
