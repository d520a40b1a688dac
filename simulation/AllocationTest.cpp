#include "platform/base/CountedMemory.h"
#include "simulation/TestBattle.h"

#include <gtest/gtest.h>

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
    battle.model.Tick(true); // the first forecast allocates its thread's buffers

    const long before = Platform::t_allocations;
    for (int i = 0; i < 1500; ++i)
    {
        battle.model.CreateSnapshot(snapshot);
        battle.model.Tick(i % 10 == 0);
        battle.model.RollbackToSnapshot(snapshot);
        battle.model.Tick(false);
    }
    EXPECT_EQ(Platform::t_allocations, before);
}

} // namespace
} // namespace ZUB
