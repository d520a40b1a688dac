#pragma once

#include <functional>
#include <string_view>

namespace Bench
{

// For tests: from now on nothing is timed or printed, and every body runs once. Only the checks are left.
void OnlyCheck();
bool IsTimed();
// The given count, or 1 when nothing is timed.
int Runs(int count);

// Runs `body` often enough for a precise result, and returns the median time of one run, in nanoseconds.
double Time(const std::function<void()>& body);

// The times of single runs, in nanoseconds. Players notice the slowest ones as hitches.
struct Spread
{
    double median;
    double slowest; // 99th percentile
};
Spread TimeSpread(const std::function<void()>& body, int runs);

// This thread's CPU time, in seconds. Excludes other threads, which may decode pictures or query the database.
double ThreadCpuTime();

// Machines differ, and a machine's speed changes from moment to moment. So limits are given as ratios to a reference,
// and both sides are timed alternately.
double Ratio(const std::function<void()>& body, const std::function<void()>& reference);
double InVirtualCalls(const std::function<void()>& body);
double InCopiesOf4kB(const std::function<void()>& body);

// The times of the two references, in nanoseconds, for orientation.
double VirtualCall();
double CopyOf4kB();

void Heading(std::string_view title);
// Prints a measured value beside its upper limit; 0 means that there is none.
void Row(std::string_view name, double value, std::string_view unit, double limit = 0);

// Throws if the check fails, with a text that says what was expected: a wrong result isn't worth timing.
void Check(bool holds, std::string_view text);

template <typename T>
void Keep(const T& value)
{
    asm volatile("" : : "r,m"(value) : "memory");
}

} // namespace Bench
