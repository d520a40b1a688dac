#include "simulation/TestBattle.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <new>

namespace
{

thread_local long s_allocations = 0;

} // namespace

// The whole test program allocates through here.
void* operator new(std::size_t size)
{
    ++s_allocations;
    if (void* memory = std::malloc(size))
        return memory;
    throw std::bad_alloc();
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, std::size_t) noexcept { std::free(memory); }

namespace ZUB
{
namespace
{

TEST(AllocationTest, TicksForecastsAndRollbacksDontAllocate)
{
    TestContent::Settings settings;
    settings.stamina = 20;
    TestBattle battle(settings, TestContent::CreateFight(5, 4000));
    BattleSnapshot snapshot;
    battle.RunUntil(TickType::Normal);
    battle.model.Tick(true); // the first forecast gets its thread's lists

    const long before = s_allocations;
    for (int i = 0; i < 1500; ++i)
    {
        battle.model.CreateSnapshot(snapshot);
        battle.model.Tick(i % 10 == 0);
        battle.model.RollbackToSnapshot(snapshot);
        battle.model.Tick(false);
    }
    EXPECT_EQ(s_allocations, before);
}

} // namespace
} // namespace ZUB
