#include "platform/base/Jobs.h"

#include "platform/base/LogCapture.h"

#include <gtest/gtest.h>

#include <atomic>
#include <future>
#include <thread>

namespace Platform
{
namespace
{

TEST(Jobs, ParallelForRunsEachJobOnce)
{
    for (int threads : {1, 2, 8})
    {
        Jobs jobs(threads);
        for (int round = 0; round < 2000; round++)
        {
            int count = round % 40;
            std::vector<int> runs(static_cast<std::size_t>(count)); // not atomic: ParallelFor returns after all jobs
            jobs.ParallelFor(count, [&](int i) { runs[static_cast<std::size_t>(i)]++; });
            ASSERT_EQ(runs, std::vector<int>(runs.size(), 1));
        }
    }
}

TEST(Jobs, WorkIsShared)
{
    Jobs jobs(2);
    std::atomic<int> arrived = 0;
    // Jobs 1 and 2 wait for each other, so they need two threads. The caller may have to wake the second one.
    jobs.ParallelFor(3, [&](int i) {
        if (i == 0)
        {
            // ParallelFor only wakes a thread if the first job shows that the jobs are long.
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            return;
        }
        for (arrived++; arrived < 2;)
            std::this_thread::yield();
    });
    EXPECT_EQ(arrived, 2);
}

TEST(Jobs, FailureIsRethrownAfterTheRest)
{
    for (int threads : {1, 4})
    {
        Jobs jobs(threads);
        std::atomic<int> runs = 0;
        auto fail = [&](int i) {
            runs++;
            if (i == 3)
                throw std::runtime_error("no");
        };
        EXPECT_THROW(jobs.ParallelFor(20, fail), std::runtime_error);
        EXPECT_EQ(runs, 20);
        jobs.ParallelFor(2, [&](int) { runs++; });
        EXPECT_EQ(runs, 22);
    }
}

TEST(Jobs, ParallelForWithinAJobRunsInPlace)
{
    Jobs jobs(4);
    std::atomic<int> runs = 0;
    jobs.ParallelFor(10, [&](int) { jobs.ParallelFor(10, [&](int) { runs++; }); });
    EXPECT_EQ(runs, 100);
}

TEST(Jobs, BackgroundFailureIsLogged)
{
    Log::Capture log;
    std::promise<void> ran;
    {
        Jobs jobs;
        jobs.InBackground([&] {
            ran.set_value();
            throw std::runtime_error("broken picture");
        });
        ran.get_future().wait();
    }
    EXPECT_EQ(log.Texts(Log::Level::Error), std::vector<std::string>{"A background job failed: broken picture"});
}

} // namespace
} // namespace Platform
