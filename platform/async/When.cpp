#include "platform/async/When.h"

#include <algorithm>

namespace Platform
{
namespace
{

// Waits for several tasks and the token at once.
class FirstEnding final : private CancellationCallback
{
public:
    FirstEnding(const std::vector<AnyTask>& tasks, const CancellationToken& token) : _tasks(tasks), _token(token) {}

    bool await_ready() const
    {
        return _token.IsCancellationRequested() || std::ranges::any_of(_tasks, &AnyTask::HasEnded);
    }

    void await_suspend(std::coroutine_handle<> coroutine)
    {
        _coroutine = coroutine;
        _waiters = std::make_unique<Detail::TaskWaiter[]>(_tasks.size());
        _alternatives = static_cast<int>(_tasks.size());
        _token.Register(*this);
        // Read in advance, because the last AddWaiter may destroy this object if no task can end any more.
        const std::size_t count = _tasks.size();
        for (std::size_t i = 0; i < count; ++i)
        {
            _waiters[i].coroutine = coroutine;
            _waiters[i].alternatives = &_alternatives;
            _tasks[i].State().AddWaiter(_waiters[i]);
        }
    }

    std::size_t await_resume()
    {
        _token.ThrowIfCancellationRequested();
        return std::ranges::find_if(_tasks, &AnyTask::HasEnded) - _tasks.begin();
    }

private:
    void OnCancelled() noexcept override
    {
        _waiters.reset();
        _coroutine.resume();
    }

    const std::vector<AnyTask>& _tasks;
    const CancellationToken& _token;
    std::coroutine_handle<> _coroutine;
    std::unique_ptr<Detail::TaskWaiter[]> _waiters;
    int _alternatives = 0;
};

} // namespace

Task<std::size_t> WhenAny(std::vector<AnyTask> tasks, CancellationToken token)
{
    co_return co_await FirstEnding(tasks, token);
}

} // namespace Platform
