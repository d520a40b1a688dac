#include "tools/bench/Benches.h"

#include "tools/bench/Harness.h"

namespace Bench
{

void Reference()
{
    Heading("Reference");
    Row("a virtual call", VirtualCall(), "ns");
    Row("a copy of 4 kB", CopyOf4kB(), "ns");
}

std::span<const Benchmark> All()
{
    static constexpr Benchmark k_all[] = {
        {"reference", Reference},
        {"graph", Graph},
        {"messaging", Messaging},
        {"jobs", Jobs},
        {"simulation", Simulation},
        {"runner", Runner},
        {"network", Network},
        {"backend", Backend},
        {"metagame", Metagame},
        {"friends", Friendship},
        {"interface", Interface},
        {"figures", Figures},
        {"pictures", Pictures},
        {"elements", Elements},
        {"battle-view", BattleView},
        {"smoothness", Smoothness},
        {"hud", HUD},
        {"home", Home},
        {"people", People},
        {"collection", Collection},
        {"fight", Fight},
        {"session", Session},
        {"quality", Quality},
        {"avatars", Avatars},
    };
    return k_all;
}

} // namespace Bench
