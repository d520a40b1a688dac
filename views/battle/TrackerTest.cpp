#include "simulation/BattleModel.h"
#include "views/battle/BattleTracker.h"
#include "views/battle/TestBattleView.h"

#include <gtest/gtest.h>

namespace ZUB
{
namespace
{

// Light that fills the screen is dangerous when it comes several times a second.
TEST(TrackerTest, ImpactsComeAtMostOnceASecond_AndWrongPredictionsDontCount)
{
    TestBattleView shown(8);
    BattleTracker tracker(0);
    BattleTracker patient(0); // only gets confirmed ticks
    auto& model = shown.battle.Model();
    const Platform::DisposableHandle subscriptions[]{
        model.TickConfirmed().Subscribe([&](const auto& tick) { tracker.TickConfirmed(tick); }),
        model.TickConfirmed().Subscribe([&](const auto& tick) { patient.TickConfirmed(tick); }),
        model.TickPredicted().Subscribe([&](const auto& tick) { tracker.TickPredicted(tick); }),
        model.RollbackToSnapshot().Subscribe([&] { tracker.RollbackToSnapshot(); }),
        model.CreateSnapshot().Subscribe([&] { tracker.CreateSnapshot(); })};
    int count = 0;
    int last = -1000;
    bool wasLit = false;
    for (int tick = 0; tick < 9000 && !shown.battle.IsOver(); ++tick)
    {
        shown.Frame();
        ASSERT_EQ(tracker.Current().accent.crowdExcitement, patient.Current().accent.crowdExcitement)
            << "the crowd cheers at a mispredicted blow";
        const BattleTracker::Moment& moment = tracker.Confirmed();
        const bool isLit = moment.accent.isImpact && moment.accent.kind != Accent::Kind::KO;
        if (isLit && !wasLit)
        {
            EXPECT_GE(tick - last, 55) << "tick " << tick; // 60 frames, with some tolerance
            last = tick;
            ++count;
        }
        wasLit = isLit;
    }
    EXPECT_GT(count, 3);
}

} // namespace
} // namespace ZUB
