#pragma once

#include <functional>
#include <string_view>

namespace Bench
{

// For tests: from now on nothing is timed or printed, and every body runs once. Only the checks are left.
void OnlyCheck();
bool IsTimed();
// So many runs, or one when nothing is timed.
int Runs(int count);

// Runs body until the clock is certain enough and returns the median time of one run, in nanoseconds.
double Time(const std::function<void()>& body);

// Nanoseconds of single runs, for what a player feels as a hitch.
struct Spread
{
    double median;
    double slowest; // 99 of 100 runs are faster
};
Spread TimeSpread(const std::function<void()>& body, int runs);

// What this thread has worked so far, in seconds: others may decode pictures and ask the database meanwhile.
double WorkedTime();

// Machines differ, and each one's speed changes from moment to moment; ratios don't. So goals are ratios, and both
// sides are timed in turns.
double Ratio(const std::function<void()>& body, const std::function<void()>& reference);
double InVirtualCalls(const std::function<void()>& body);
double InCopiesOf4kB(const std::function<void()>& body);

// The same references by themselves, for orientation.
double VirtualCall();
double CopyOf4kB();

void Heading(std::string_view title);
// Prints a measured value beside the most that it should be; a limit of 0 says that there is none.
void Row(std::string_view name, double value, std::string_view unit, double limit = 0);

// Ends the benchmark unless it holds, and says what should have: a wrong result is not worth timing.
void Check(bool holds, std::string_view text);

template <typename T>
void Keep(const T& value)
{
    asm volatile("" : : "r,m"(value) : "memory");
}

} // namespace Bench
