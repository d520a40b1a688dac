#include "platform/base/CountedMemory.h"
#include "simulation/BattleModel.h"
#include "views/battle/TestBattleView.h"

#include <gtest/gtest.h>

namespace ZUB
{
namespace
{

// Checks 60 moments of a fight, so that projectiles and effects are included.
TEST(AllocationTest, ShowingTicksAgain_DoesntAllocate)
{
    TestBattleView shown(0);
    for (int moment = 0; moment < 60; ++moment)
    {
        for (int tick = 0; tick < 25; ++tick)
            shown.Frame();
        const PredictedTick tick{*shown.battle.Model().GetBattleModel(), &shown.database, 1};
        const auto showAgain = [&] {
            shown.view.RollbackToSnapshot();
            for (int i = 0; i < 8; ++i)
                shown.view.TickPredicted(tick);
            shown.view.CompleteFrame(0);
        };
        showAgain(); // may allocate, because lists still grow to a new maximum
        showAgain();
        const long before = Platform::t_allocations;
        showAgain();
        EXPECT_EQ(Platform::t_allocations, before) << "moment " << moment;
    }
}

} // namespace
} // namespace ZUB
