#include "tools/bench/Harness.h"

#include <cstdio>
#include <cstdlib>
#include <cstring>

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

} // namespace

double Time(const std::function<void()>& body)
{
    constexpr double k_sampleTime = 2e6;
    constexpr int k_samples = 31;

    long runs = 1;
    for (;; runs *= 2)
    {
        const auto start = Clock::now();
        for (long i = 0; i < runs; ++i)
            body();
        if (Elapsed(start) >= k_sampleTime)
            break;
    }

    std::array<double, k_samples> samples;
    for (double& sample : samples)
    {
        const auto start = Clock::now();
        for (long i = 0; i < runs; ++i)
            body();
        sample = Elapsed(start) / static_cast<double>(runs);
    }
    std::nth_element(samples.begin(), samples.begin() + k_samples / 2, samples.end());
    return samples[k_samples / 2];
}

Spread TimeSpread(const std::function<void()>& body, int runs)
{
    std::vector<double> samples(static_cast<std::size_t>(runs));
    for (double& sample : samples)
    {
        const auto start = Clock::now();
        body();
        sample = Elapsed(start);
    }
    std::sort(samples.begin(), samples.end());
    return {samples[samples.size() / 2], samples[samples.size() * 99 / 100]};
}

double VirtualCall()
{
    static const double time = [] {
        constexpr int k_callees = 1000;
        std::vector<std::unique_ptr<Callee>> callees;
        for (int i = 0; i < k_callees; ++i)
            callees.push_back(std::make_unique<Counter>());
        return Time([&] {
                   for (const auto& callee : callees)
                   {
                       Callee* target = callee.get();
                       asm volatile("" : "+r"(target)); // the compiler must not know the type
                       target->Call();
                   }
               }) /
               k_callees;
    }();
    return time;
}

double Copy4kB()
{
    static const double time = [] {
        std::array<char, 4096> from{};
        std::array<char, 4096> to{};
        return Time([&] {
            Keep(from);
            std::memcpy(to.data(), from.data(), from.size());
            Keep(to);
        });
    }();
    return time;
}

void Heading(std::string_view title) { std::printf("\n%.*s\n", static_cast<int>(title.size()), title.data()); }

void Row(std::string_view name, double value, std::string_view unit, double limit)
{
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
    if (holds)
        return;
    std::fprintf(stderr, "Wrong result: %.*s\n", static_cast<int>(text.size()), text.data());
    std::exit(1);
}

} // namespace Bench
