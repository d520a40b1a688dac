#pragma once

#include <functional>
#include <memory>

namespace Platform
{

// Worker threads for short, independent pieces of work.
class Jobs
{
public:
    // The number counts the calling thread, which works too; 0 takes what the machine has, up to eight.
    explicit Jobs(int threads = 0);
    // Background jobs that haven't begun are dropped; running ones are waited for.
    ~Jobs();

    int Threads() const;

    // Calls function(0) to function(count - 1), spread over the threads in no fixed order, and returns when all have
    // ended. The first exception is rethrown then. For one caller at a time; a call from within a job runs in place.
    void ParallelFor(int count, const std::function<void(int)>& function);

    // Runs the job on a thread of its own kind, so that it never delays a ParallelFor. Handing its result over on the
    // main thread is the frame loop's business. An exception that leaves the job is logged.
    void InBackground(std::function<void()> job);

    // From now on, background jobs are done within the call that adds them: for a program whose runs must be alike,
    // however busy the machine is.
    void RunInPlace() { _runsInPlace = true; }
    bool RunsInPlace() const { return _runsInPlace; }

private:
    struct Crew;
    struct Background;
    std::unique_ptr<Crew> _crew;
    std::unique_ptr<Background> _background;
    bool _runsInPlace = false;
};

} // namespace Platform
