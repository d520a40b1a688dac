#pragma once

#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>
#include <thread>

namespace ZUB
{

// A thread with a job queue. The destructor waits until all queued jobs are done.
class Worker
{
public:
    Worker() : _thread([this] { Work(); }) {}
    ~Worker()
    {
        Add(nullptr);
        _thread.join();
    }

    // An empty job ends the thread.
    void Add(std::function<void()> job)
    {
        {
            const std::scoped_lock lock(_mutex);
            _jobs.push_back(std::move(job));
        }
        _hasJob.notify_one();
    }

private:
    void Work()
    {
        while (const auto job = Next())
            job();
    }

    std::function<void()> Next()
    {
        std::unique_lock lock(_mutex);
        _hasJob.wait(lock, [this] { return !_jobs.empty(); });
        auto job = std::move(_jobs.front());
        _jobs.pop_front();
        return job;
    }

    std::mutex _mutex;
    std::condition_variable _hasJob;
    std::deque<std::function<void()>> _jobs;
    std::thread _thread; // declared last, because it uses the other members
};

} // namespace ZUB
