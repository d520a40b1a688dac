#include "platform/base/Jobs.h"
#include "tools/bench/Benches.h"
#include "tools/bench/Harness.h"

#include <chrono>
#include <thread>

namespace Bench
{
namespace
{

// Takes a few microseconds, like the AI's forecast of one action.
double Work(int i)
{
    double sum = i;
    for (int k = 1; k < 1500; k++)
        sum += 1 / (sum + k);
    return sum;
}

void Loop(int count)
{
    for (int i = 0; i < count; i++)
        Keep(Work(i));
}

// The ratio for work that comes once a frame: the median over single runs, each after a pause in which the processor
// and the workers sleep.
double RatioOnceAFrame(const std::function<void()>& body, const std::function<void()>& reference)
{
    const auto time = [](const std::function<void()>& run) {
        std::this_thread::sleep_for(std::chrono::milliseconds(4));
        return TimeSpread(run, 1).median;
    };
    std::vector<double> ratios(static_cast<std::size_t>(Runs(100)));
    for (double& ratio : ratios)
        ratio = time(body) / time(reference);
    const auto middle = ratios.begin() + std::ssize(ratios) / 2;
    std::ranges::nth_element(ratios, middle);
    return *middle;
}

} // namespace

void Jobs()
{
    Heading("Jobs: time over that of a plain loop");
    Platform::Jobs jobs;
    std::vector<int> runs(30);
    jobs.ParallelFor(30, [&](int i) { runs[static_cast<std::size_t>(i)]++; });
    Check(runs == std::vector<int>(30, 1), "each job runs once");

    constexpr double k_limit = 1.1; // scheduling costs a microsecond or two
    Row("one job", Time([] { Loop(1); }), "ns");
    for (int count : {3, 10, 30})
    {
        auto loop = [&] { Loop(count); };
        auto shared = [&] { jobs.ParallelFor(count, [](int i) { Keep(Work(i)); }); };
        auto name = std::to_string(count) + " jobs";
        Row(name + ", one call after another", Time(shared) / Time(loop), "", k_limit);
        Row(name + ", one call a frame", RatioOnceAFrame(shared, loop), "", k_limit);
    }
}

} // namespace Bench
