#pragma once

#include "platform/async/Task.h"

namespace Platform
{

// The producer's end of a task, like a promise: completes the task by hand. Copies complete the same task, and only the
// first completion counts. Waiting coroutines resume before the completing call returns. For the main thread.
template <typename T = void>
class CompletionSource
{
public:
    CompletionSource() : _state(new Detail::TaskResult<T>) { _state->AddProducer(); }
    CompletionSource(const CompletionSource& other) : _state(other._state) { _state->AddProducer(); }
    CompletionSource(CompletionSource&& other) noexcept : _state(std::exchange(other._state, nullptr)) {}
    CompletionSource& operator=(CompletionSource other) noexcept
    {
        std::swap(_state, other._state);
        return *this;
    }
    // If this was the last source of a pending task, the coroutines that wait for the task get an exception in the next
    // frame.
    ~CompletionSource()
    {
        if (_state)
            _state->RemoveProducer();
    }

    Task<T> GetTask() const { return Task<T>(*_state); }
    bool HasEnded() const { return _state->status != TaskStatus::Pending; }

    // False if the task had ended before.
    bool TrySetResult() const
        requires std::is_void_v<T>
    {
        return End(TaskStatus::Completed);
    }
    bool TrySetResult(Detail::ValueOf<T> value) const
        requires(!std::is_void_v<T>)
    {
        if (HasEnded())
            return false;
        _state->value.emplace(std::move(value));
        return End(TaskStatus::Completed);
    }
    bool TrySetException(std::exception_ptr exception) const
    {
        if (HasEnded())
            return false;
        _state->exception = std::move(exception);
        return End(TaskStatus::Failed);
    }
    bool TrySetCancelled() const { return End(TaskStatus::Cancelled); }

private:
    bool End(TaskStatus ending) const
    {
        if (HasEnded())
            return false;
        _state->End(ending);
        return true;
    }

    Detail::TaskResult<T>* _state;
};

} // namespace Platform
