#include "platform/base/Jobs.h"

#include "platform/base/Log.h"

#include <atomic>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

namespace Platform
{
namespace
{

using Clock = std::chrono::steady_clock;

constexpr int k_maxThreads = 8;
constexpr auto k_spinTime = std::chrono::microseconds(50);     // how long idle threads spin before they sleep
constexpr auto k_worthWaking = std::chrono::microseconds(100); // least work that is worth a wake-up of 20 to 90 µs

void Relax()
{
#if defined(__x86_64__)
    __builtin_ia32_pause();
#elif defined(__aarch64__)
    asm volatile("yield");
#endif
}

template <typename Condition>
bool SpinUntil(Condition holds)
{
    auto end = Clock::now() + k_spinTime;
    do
    {
        for (int i = 0; i < 32; i++)
        {
            if (holds())
                return true;
            Relax();
        }
    } while (Clock::now() < end);
    return false;
}

int DefaultThreads() { return std::clamp(static_cast<int>(std::thread::hardware_concurrency()), 1, k_maxThreads); }

} // namespace

// Calls functions and keeps the first exception for later.
class Failures
{
public:
    void Guard(const std::function<void(int)>& function, int i)
    {
        try
        {
            function(i);
        }
        catch (...)
        {
            std::lock_guard lock(_mutex);
            if (!_first)
                _first = std::current_exception();
        }
    }

    void Rethrow()
    {
        if (auto first = std::exchange(_first, nullptr))
            std::rethrow_exception(first);
    }

private:
    std::mutex _mutex;
    std::exception_ptr _first;
};

// Threads that share one batch of work at a time.
struct Jobs::ParallelPool
{
    explicit ParallelPool(int workers)
    {
        for (int i = 0; i < workers; i++)
            _threads.emplace_back([this] { Work(); });
    }

    ~ParallelPool()
    {
        _ends = true;
        _batch++;
        _batch.notify_all();
        for (auto& thread : _threads)
            thread.join();
    }

    void Run(int count, const std::function<void(int)>& function)
    {
        if (count < 2 || _threads.empty() || _isBusy.test_and_set(std::memory_order_acquire))
        {
            Failures failures;
            for (int i = 0; i < count; i++)
                failures.Guard(function, i);
            failures.Rethrow();
            return;
        }

        _function = &function;
        _count = count;
        _next.store(0, std::memory_order_relaxed);
        _members.store(k_open, std::memory_order_release);
        _batch.fetch_add(1);

        TakeJobsAndWake();

        // Closes the batch, then waits for the threads that have joined it.
        _members.fetch_sub(k_open, std::memory_order_relaxed);
        while (_members.load(std::memory_order_acquire) != 0)
            if (!SpinUntil([this] { return _members.load(std::memory_order_acquire) == 0; }))
                std::this_thread::yield();

        struct Release
        {
            std::atomic_flag& flag;
            ~Release() { flag.clear(std::memory_order_release); }
        } release{_isBusy};
        _failures.Rethrow();
    }

private:
    static constexpr int k_open = 1 << 16; // added to the number of members while a batch may be joined

    // Spinning threads join on their own. Sleeping ones are woken only if the remaining jobs are expected to take
    // longer than k_worthWaking. The first estimate is the previous call's time per job.
    void TakeJobsAndWake()
    {
        bool hasWoken = false;
        Clock::duration total{};
        for (int ran = 1;; ran++)
        {
            if (!hasWoken && _jobTime * (_count - _next.load(std::memory_order_relaxed)) > k_worthWaking)
            {
                WakeAnother();
                hasWoken = true;
            }
            auto start = Clock::now();
            if (!TakeJob())
                return;
            total += Clock::now() - start;
            _jobTime = total / ran;
        }
    }

    // Each woken thread wakes the next one, so that the caller doesn't spend time on waking them all.
    void WakeAnother()
    {
        if (_sleeping.load() > 0 && _next.load(std::memory_order_relaxed) < _count)
            _batch.notify_one();
    }

    bool TakeJob()
    {
        int i = _next.fetch_add(1, std::memory_order_relaxed);
        if (i >= _count)
            return false;
        _failures.Guard(*_function, i);
        return true;
    }

    void TakeJobs()
    {
        while (TakeJob())
        {
        }
    }

    bool Join()
    {
        int members = _members.load(std::memory_order_relaxed);
        while (members >= k_open)
            if (_members.compare_exchange_weak(members, members + 1, std::memory_order_acquire))
                return true;
        return false;
    }

    void Work()
    {
        int seen = 0;
        while (!_ends)
        {
            bool slept = false;
            if (!SpinUntil([&] { return _batch.load(std::memory_order_relaxed) != seen; }))
            {
                _sleeping++;
                _batch.wait(seen);
                _sleeping--;
                slept = true;
            }
            seen = _batch.load();
            if (!Join())
                continue;
            if (slept)
                WakeAnother();
            TakeJobs();
            _members.fetch_sub(1, std::memory_order_release);
        }
    }

    std::atomic_flag _isBusy;
    const std::function<void(int)>* _function = nullptr;
    int _count = 0;
    Clock::duration _jobTime{};
    Failures _failures;

    alignas(64) std::atomic<int> _next = 0;
    alignas(64) std::atomic<int> _members = 0;
    alignas(64) std::atomic<int> _batch = 0;
    std::atomic<int> _sleeping = 0;
    std::atomic<bool> _ends = false;
    std::vector<std::thread> _threads;
};

// Threads for long jobs, which wait in a queue.
struct Jobs::Background
{
    explicit Background(int threads)
    {
        for (int i = 0; i < threads; i++)
            _threads.emplace_back([this] { Work(); });
    }

    ~Background()
    {
        // Destroyed after the lock is released, because a job's destructor may run any code.
        std::deque<std::function<void()>> dropped;
        {
            std::lock_guard lock(_mutex);
            _ends = true;
            dropped.swap(_queue);
        }
        _changed.notify_all();
        for (auto& thread : _threads)
            thread.join();
    }

    void Add(std::function<void()> job)
    {
        {
            std::lock_guard lock(_mutex);
            _queue.push_back(std::move(job));
        }
        _changed.notify_one();
    }

    static void Run(const std::function<void()>& job)
    {
        try
        {
            job();
        }
        catch (const std::exception& error)
        {
            Log::Error(std::string("A background job failed: ") + error.what());
        }
        catch (...)
        {
            Log::Error("A background job failed.");
        }
    }

private:
    void Work()
    {
        std::unique_lock lock(_mutex);
        while (true)
        {
            _changed.wait(lock, [this] { return _ends || !_queue.empty(); });
            if (_ends)
                return;
            {
                auto job = std::move(_queue.front());
                _queue.pop_front();
                lock.unlock();
                Run(job);
            } // destroys the job while the mutex is unlocked, too
            lock.lock();
        }
    }

    std::mutex _mutex;
    std::condition_variable _changed;
    std::deque<std::function<void()>> _queue;
    bool _ends = false;
    std::vector<std::thread> _threads;
};

Jobs::Jobs(int threads)
    : _parallelPool(std::make_unique<ParallelPool>((threads > 0 ? threads : DefaultThreads()) - 1)),
      _background(std::make_unique<Background>(std::max(1, DefaultThreads() / 2)))
{}

Jobs::~Jobs() = default;

void Jobs::ParallelFor(int count, const std::function<void(int)>& function) { _parallelPool->Run(count, function); }

void Jobs::InBackground(std::function<void()> job)
{
    if (_runsInPlace)
        Background::Run(job);
    else
        _background->Add(std::move(job));
}

} // namespace Platform
