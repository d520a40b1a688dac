// Benchmarks of delays that players notice, some relative to a virtual call or a 4 kB copy: ./run bench [NAME…]
#include "tools/bench/Benches.h"

#include <cstdio>
#include <thread>

int main(int argc, char** argv)
{
    // The game has threads, so start one here, too: from then on, reference counts are atomic and cost more.
    std::thread([] {}).join();

    const std::vector<std::string_view> chosen(argv + 1, argv + argc);
    for (const std::string_view name : chosen)
        if (std::ranges::find(Bench::All(), name, &Bench::Benchmark::name) == Bench::All().end())
        {
            std::fprintf(stderr, "There is no benchmark \"%s\". There are:", name.data());
            for (const Bench::Benchmark& benchmark : Bench::All())
                std::fprintf(stderr, " %s", benchmark.name.data());
            std::fprintf(stderr, "\n");
            return 2;
        }
    int failures = 0;
    for (const Bench::Benchmark& benchmark : Bench::All())
        if (chosen.empty() || std::ranges::find(chosen, benchmark.name) != chosen.end())
            try
            {
                benchmark.run();
            }
            catch (const std::exception& error)
            {
                std::fprintf(stderr, "%s: %s\n", benchmark.name.data(), error.what());
                ++failures;
            }
    return failures > 0;
}
