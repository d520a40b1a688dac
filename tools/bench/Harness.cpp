#include "tools/bench/Harness.h"

#include <cstdio>
#include <cstring>
#include <ctime>
#include <stdexcept>

namespace Bench
{
namespace
{

using Clock = std::chrono::steady_clock;

double Elapsed(Clock::time_point since)
{
    return std::chrono::duration<double, std::nano>(Clock::now() - since).count();
}

struct Callee
{
    virtual ~Callee() = default;
    virtual void Call() = 0;
};

struct Counter final : Callee
{
    int count = 0;
    void Call() override { ++count; }
};

bool s_isTimed = true;

double TimeRuns(const std::function<void()>& body, long runs)
{
    const auto start = Clock::now();
    for (long i = 0; i < runs; ++i)
        body();
    return Elapsed(start) / static_cast<double>(runs);
}

// The number of runs that take about this many nanoseconds.
long CountRuns(const std::function<void()>& body, double nanoseconds)
{
    long runs = 1;
    while (TimeRuns(body, runs) * static_cast<double>(runs) < nanoseconds)
        runs *= 2;
    return runs;
}

template <typename Sample>
double Median(int count, Sample sample)
{
    std::vector<double> samples(static_cast<std::size_t>(count));
    std::ranges::generate(samples, sample);
    const auto middle = samples.begin() + count / 2;
    std::nth_element(samples.begin(), middle, samples.end());
    return *middle;
}

constexpr int k_callees = 1000;

void CallAllCallees()
{
    static const auto callees = [] {
        std::vector<std::unique_ptr<Callee>> callees;
        for (int i = 0; i < k_callees; ++i)
            callees.push_back(std::make_unique<Counter>());
        return callees;
    }();
    for (const auto& callee : callees)
    {
        Callee* target = callee.get();
        asm volatile("" : "+r"(target)); // hides the type, or the compiler would devirtualise the call
        target->Call();
    }
}

void Copy4kB()
{
    static std::array<char, 4096> from{};
    static std::array<char, 4096> to{};
    Keep(from);
    std::memcpy(to.data(), from.data(), from.size());
    Keep(to);
}

} // namespace

void OnlyCheck() { s_isTimed = false; }
bool IsTimed() { return s_isTimed; }
int Runs(int count) { return s_isTimed ? count : 1; }

double Time(const std::function<void()>& body)
{
    if (!s_isTimed)
        return TimeRuns(body, 1);
    const long runs = CountRuns(body, 2e6);
    return Median(31, [&] { return TimeRuns(body, runs); });
}

double Ratio(const std::function<void()>& body, const std::function<void()>& reference)
{
    if (!s_isTimed)
        return TimeRuns(body, 1) / TimeRuns(reference, 1);
    const long runs = CountRuns(body, 3e5);
    const long referenceRuns = CountRuns(reference, 3e5);
    return Median(201, [&] { return TimeRuns(body, runs) / TimeRuns(reference, referenceRuns); });
}

double InVirtualCalls(const std::function<void()>& body) { return Ratio(body, CallAllCallees) * k_callees; }
double InCopiesOf4kB(const std::function<void()>& body) { return Ratio(body, Copy4kB); }

double VirtualCall() { return Time(CallAllCallees) / k_callees; }
double CopyOf4kB() { return Time(Copy4kB); }

double ThreadCpuTime()
{
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
}

Spread TimeSpread(const std::function<void()>& body, int runs)
{
    std::vector<double> samples(static_cast<std::size_t>(Runs(runs)));
    for (double& sample : samples)
    {
        const auto start = Clock::now();
        body();
        sample = Elapsed(start);
    }
    std::sort(samples.begin(), samples.end());
    return {samples[samples.size() / 2], samples[samples.size() * 99 / 100]};
}

void Heading(std::string_view title)
{
    if (s_isTimed)
        std::printf("\n%.*s\n", static_cast<int>(title.size()), title.data());
}

void Row(std::string_view name, double value, std::string_view unit, double limit)
{
    if (!s_isTimed)
        return;
    std::printf(
        "  %-52.*s %10.2f %.*s", static_cast<int>(name.size()), name.data(), value, static_cast<int>(unit.size()),
        unit.data());
    if (limit > 0)
        std::printf("   (goal: %g%s)", limit, value <= limit ? "" : ", missed");
    std::printf("\n");
    std::fflush(stdout);
}

void Check(bool holds, std::string_view text)
{
    if (!holds)
        throw std::runtime_error("Wrong result. Expected: " + std::string(text) + ".");
}

} // namespace Bench
