// Measures what players feel, next to the cost of a virtual call and of a 4 kB copy: ./run bench [NAME…]
#include "tools/bench/Benches.h"
#include "tools/bench/Harness.h"

#include <cstdio>
#include <thread>

namespace
{

struct Entry
{
    std::string_view name;
    void (*run)();
};

constexpr Entry k_benches[] = {
    {"reference", Bench::Reference},
    {"graph", Bench::Graph},
    {"messaging", Bench::Messaging},
    {"jobs", Bench::Jobs},
    {"simulation", Bench::Simulation},
    {"runner", Bench::Runner},
    {"network", Bench::Network},
    {"backend", Bench::Backend},
    {"metagame", Bench::Metagame},
    {"friends", Bench::Friendship},
    {"interface", Bench::Interface},
    {"figures", Bench::Figures},
    {"pictures", Bench::Pictures},
    {"elements", Bench::Elements},
    {"battle-view", Bench::BattleView},
    {"hud", Bench::HUD},
    {"home", Bench::Home},
    {"people", Bench::People},
    {"collection", Bench::Collection},
    {"fight", Bench::Fight},
    {"avatars", Bench::Avatars},
};

} // namespace

void Bench::Reference()
{
    Heading("Reference");
    Row("a virtual call", VirtualCall(), "ns");
    Row("a copy of 4 kB", CopyOf4kB(), "ns");
}

int main(int argc, char** argv)
{
    // The game has threads, and with a second thread reference counts cost more.
    std::thread([] {}).join();

    for (int i = 1; i < argc; ++i)
    {
        if (std::none_of(std::begin(k_benches), std::end(k_benches), [&](const Entry& e) { return e.name == argv[i]; }))
        {
            std::fprintf(stderr, "There is no benchmark \"%s\". There are:", argv[i]);
            for (const Entry& entry : k_benches)
                std::fprintf(stderr, " %.*s", static_cast<int>(entry.name.size()), entry.name.data());
            std::fprintf(stderr, "\n");
            return 2;
        }
    }
    for (const Entry& entry : k_benches)
        if (argc == 1 || std::find(argv + 1, argv + argc, entry.name) != argv + argc)
            entry.run();
}
