#include "platform/base/Jobs.h"
#include "simulation/CoreUpdate.h"
#include "simulation/StateHash.h"
#include "simulation/TestBattle.h"
#include "tools/bench/Benches.h"
#include "tools/bench/Harness.h"

namespace Bench
{
namespace
{

using namespace ZUB;

// Both battlers strike and are struck while four projectiles fly past them.
BattleState CreateExchange(TestBattle& battle)
{
    battle.StartFight(1.8f);
    battle.Put(0, TestContent::Combo, 2);
    battle.Put(1, TestContent::Combo + 2, 3);
    battle.Edit([](BattleState& state) {
        for (int i = 0; i < 4; ++i)
        {
            ProjectileCoreState& bolt = state.coreState.projectiles.emplace_back();
            bolt.projectile.ownerId = i % 2;
            bolt.position.value = {static_cast<float>(i), 3};
            bolt.direction.value = {0, 1};
        }
    });
    return battle.model.BattleState();
}

void CoreTicks(const BattleState& exchange, const TestBattle& battle)
{
    constexpr int k_ticks = 30;
    TempState temp;
    CoreState core;
    std::size_t hits = 0;
    const auto run = [&] {
        core = exchange.coreState;
        for (int i = 0; i < k_ticks; ++i)
        {
            temp.Clear();
            CoreUpdate::Update(core, *battle.databases, temp);
            hits += temp.hits.size();
        }
    };
    run();
    Check(hits == 1 && core.projectiles.size() == 4, "the exchange has one hit and four projectiles");
    Row("a core tick: two battlers, four projectiles", Time(run) / k_ticks, "ns");
    Row("  the same", InCopiesOf4kB(run) / k_ticks, "copies of 4 kB", 1.8);
}

void Rollbacks(TestBattle& battle)
{
    BattleSnapshot snapshot;
    Row("a snapshot", Time([&] { battle.model.CreateSnapshot(snapshot); }), "ns");
    Row("a rollback", Time([&] { battle.model.RollbackToSnapshot(snapshot); }), "ns");

    const auto predict = [&] {
        battle.model.RollbackToSnapshot(snapshot);
        battle.Run(30);
    };
    predict();
    const std::uint64_t hash = StateHash(battle.model.BattleState());
    const double time = Time(predict);
    Check(StateHash(battle.model.BattleState()) == hash, "a replay ends in the same state");
    Row("a rollback and 30 predicted ticks", time / 1000, "µs", 8);
}

// Snapshots of battles, taken right before a tick in which the AI forecasts ten actions or more.
std::vector<BattleSnapshot> CollectDecisions()
{
    std::vector<BattleSnapshot> decisions;
    for (int seed = 1; seed <= 20; ++seed)
    {
        TestContent::Settings settings;
        settings.stamina = 10;
        TestBattle battle(settings, TestContent::CreateFight(seed, 4000));
        battle.RunUntil(TickType::Normal);
        while (battle.Phase() != TickType::KOPause && battle.Tick() < 4000)
        {
            BattleSnapshot before;
            battle.model.CreateSnapshot(before);
            battle.model.Tick(true);
            if (battle.model.TempState().predictionRequests.size() >= 10)
                decisions.push_back(before);
        }
    }
    return decisions;
}

Spread TimeDecisions(const std::vector<BattleSnapshot>& decisions, const ParallelFor& parallelFor)
{
    const auto databases = std::make_shared<BattleSimulationDatabases>(TestContent::CreateDatabases());
    BattleModel model(databases, TestContent::Settings{}, std::make_shared<TestContent::Inputs>(), parallelFor);
    std::size_t next = 0;
    const auto decide = [&] {
        model.RollbackToSnapshot(decisions[next++ % decisions.size()]);
        model.Tick(true);
    };
    return TimeSpread(decide, static_cast<int>(decisions.size()));
}

void AITicks()
{
    const std::vector<BattleSnapshot> decisions = CollectDecisions();
    Platform::Jobs jobs(8);
    const ParallelFor onAll = [&](int count, const std::function<void(int)>& work) { jobs.ParallelFor(count, work); };
    const Spread one = TimeDecisions(decisions, {});
    const Spread eight = TimeDecisions(decisions, onAll);
    Row("an AI tick with 10 forecasts or more", one.median / 1000, "µs", 40);
    Row("  99 of 100", one.slowest / 1000, "µs", 130);
    Row("  on eight threads", eight.median / one.median, "of that", 1);
    Row("  99 of 100", eight.slowest / one.slowest, "of that", 1);
}

} // namespace

void Simulation()
{
    Heading("Simulation");
    TestBattle battle;
    const BattleState exchange = CreateExchange(battle);
    CoreTicks(exchange, battle);
    Rollbacks(battle);
    AITicks();
}

} // namespace Bench
