#pragma once

#include <functional>
#include <memory>

namespace Platform
{

// Two thread pools: one for short parallel jobs within a frame, one for long background jobs.
class Jobs
{
public:
    // The number of threads for ParallelFor, including the caller's; 0 means one per CPU, up to eight.
    explicit Jobs(int threads = 0);
    // Background jobs that haven't begun are dropped; running ones are waited for.
    ~Jobs();

    // Calls function(0) to function(count - 1), spread over the threads in no fixed order, and returns when all have
    // ended. The first exception is rethrown then. Nested and concurrent calls run on their calling thread alone.
    void ParallelFor(int count, const std::function<void(int)>& function);

    // Queues the job for the background threads, so that it never delays a ParallelFor. To return a result to the main
    // thread, use FrameLoop::Post. Uncaught exceptions are logged.
    void InBackground(std::function<void()> job);

    // From now on, InBackground runs jobs synchronously, for programs whose runs must be reproducible.
    void RunInPlace() { _runsInPlace = true; }
    bool RunsInPlace() const { return _runsInPlace; }

private:
    struct ParallelPool;
    struct Background;
    std::unique_ptr<ParallelPool> _parallelPool;
    std::unique_ptr<Background> _background;
    bool _runsInPlace = false;
};

} // namespace Platform
