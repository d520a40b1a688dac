#include "simulation/ExactFloatingPoint.h"
#include "simulation/StateHash.h"
#include "simulation/TestBattle.h"

#include <gtest/gtest.h>

#include <cfenv>
#include <thread>

namespace ZUB
{
namespace
{

TestContent::Settings ShortBattle()
{
    TestContent::Settings settings;
    settings.timeLimitTicks = 600;
    settings.health = 800;
    settings.stamina = 15;
    return settings;
}

std::uint64_t Combine(std::uint64_t hash, std::uint64_t next) { return (hash ^ next) * 0x9e3779b97f4a7c15u >> 1; }

// Plays the battle to its end. Fills `hashes` with the state's hash after each tick, and returns `hash` combined with
// all of them.
std::uint64_t PlayToEnd(TestBattle& battle, std::uint64_t hash, std::vector<std::uint64_t>& hashes)
{
    hashes.clear();
    while (battle.Phase() != TickType::OutroIdle)
    {
        battle.Run(1);
        hashes.push_back(StateHash(battle.model.BattleState()));
        hash = Combine(hash, hashes.back());
    }
    return hash;
}

TEST(DeterminismTest, RolledBackBattlesPlayOutTheSameOnEveryMachine)
{
    std::uint64_t all = 0;
    std::vector<std::uint64_t> expected;
    TestContent::Random random{7};
    for (int seed = 0; seed < 1000; ++seed)
    {
        TestBattle straight(ShortBattle(), TestContent::CreateFight(seed, 800));
        all = PlayToEnd(straight, all, expected);

        TestBattle rolledBack(ShortBattle(), straight.inputs);
        BattleSnapshot snapshot;
        rolledBack.model.CreateSnapshot(snapshot);
        for (const int last = static_cast<int>(expected.size()); rolledBack.Tick() < last;)
        {
            const int end = std::min(last, rolledBack.Tick() + random.Below(60));
            while (rolledBack.Tick() < end)
            {
                rolledBack.Run(1);
                ASSERT_EQ(StateHash(rolledBack.model.BattleState()), expected[rolledBack.Tick() - 1])
                    << "Battle " << seed << " at tick " << rolledBack.Tick();
            }
            if (random.Below(2) == 0)
                rolledBack.model.RollbackToSnapshot(snapshot);
            else
                rolledBack.model.CreateSnapshot(snapshot);
        }
    }
    EXPECT_EQ(all, 2270174895915483744u);
}

TEST(DeterminismTest, ForecastsDontDependOnThreads)
{
    const ParallelFor onEightThreads = [](int count, const std::function<void(int)>& work) {
        std::vector<std::jthread> threads;
        for (int thread = 0; thread < 8; ++thread)
            threads.emplace_back([=, &work] {
                for (int i = thread; i < count; i += 8)
                    work(i);
            });
    };
    for (int seed = 0; seed < 5; ++seed)
    {
        const TestContent::Settings settings = ShortBattle();
        TestBattle battle(settings, TestContent::CreateFight(seed, 800));
        BattleModel threaded(battle.databases, settings, battle.inputs, onEightThreads);
        while (battle.Phase() != TickType::OutroIdle)
        {
            const bool isForecast = battle.Tick() % 10 == 0;
            battle.model.Tick(isForecast);
            threaded.Tick(isForecast);
            ASSERT_EQ(threaded.TempState().predictionResults, battle.model.TempState().predictionResults);
            ASSERT_EQ(FirstDifference(threaded.BattleState(), battle.model.BattleState()), "");
        }
    }
}

// Loading a library that was built with -ffast-math can change a thread's floating-point modes like this.
TEST(DeterminismTest, TheThreadsRoundingDoesntMatterAndIsKept)
{
    TestBattle battle(ShortBattle(), TestContent::CreateFight(3, 800));
    TestBattle disturbed(ShortBattle(), battle.inputs);
    battle.RunUntil(TickType::OutroIdle);

    std::fesetround(FE_TOWARDZERO);
#if defined(__SSE2__)
    _mm_setcsr(_mm_getcsr() | 0x8040); // flushes denormals to zero
#endif
    disturbed.RunUntil(TickType::OutroIdle);
    const int roundingAfter = std::fegetround();
    std::fesetenv(FE_DFL_ENV);

    EXPECT_EQ(roundingAfter, FE_TOWARDZERO);
    EXPECT_EQ(FirstDifference(disturbed.model.BattleState(), battle.model.BattleState()), "");
}

} // namespace
} // namespace ZUB
