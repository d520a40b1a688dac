#include "tools/bench/Benches.h"
#include "tools/bench/Harness.h"

#include <gtest/gtest.h>

namespace Bench
{
namespace
{

// Runs only the benchmarks' checks, so that changes to the game can't break the benchmarks unnoticed.
struct BenchTest : testing::TestWithParam<Benchmark>
{};

TEST_P(BenchTest, FindsWhatItMeasures)
{
    OnlyCheck();
    GetParam().run();
}

INSTANTIATE_TEST_SUITE_P(All, BenchTest, testing::ValuesIn(All().begin(), All().end()), [](const auto& test) {
    std::string name(test.param.name);
    std::ranges::replace(name, '-', '_');
    return name;
});

} // namespace
} // namespace Bench
