#include "views/entities/Correction.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>

namespace ZUB
{
namespace
{

// A battler who stands at 0 until tick `start`, and then walks.
struct Walker
{
    static constexpr float k_pace = 0.1F; // metres a tick

    int start = 1000; // 1000 while the client doesn't know yet that he walks
    float lunge = 0;  // metres that he leaps in the fifth tick after the start
    bool mayBeLate = true;
    Correction correction;

    Correction::Moment At(float time) const
    {
        static constexpr char k_recipes[2]{};
        const float way = std::max(time - static_cast<float>(start), 0.0F);
        const bool isUnderWay = time > static_cast<float>(start);
        const Platform::Pose place{{k_pace * way + lunge * std::clamp(way - 4, 0.0F, 1.0F), 0, 0}, {}};
        return mayBeLate ? Correction::Moment{place, {}, &k_recipes[isUnderWay], static_cast<int>(std::ceil(way))}
                         : Correction::Moment{place};
    }
    // Simulates all ticks after the last confirmed one again, and returns the position at which the walker is shown.
    float Frame(float now, int confirmed)
    {
        for (int tick = confirmed + 1; static_cast<float>(tick) < now + 1; ++tick)
        {
            const float end = std::min(now, static_cast<float>(tick));
            correction.Record(tick, end - static_cast<float>(tick - 1), At(end));
        }
        const Correction::Moment* shown = correction.Show();
        return shown ? shown->place.position.x : At(now).place.position.x;
    }
};

TEST(CorrectionTest, WhoSetsOutUnnoticed_IsCaughtUpInSixTicks)
{
    constexpr int k_start = 40;
    for (const int late : {0, 1, 15, 30})
    {
        Walker walker;
        float former = 0;
        for (int now = 1; now <= 100; ++now)
        {
            if (now > k_start + late)
                walker.start = k_start;
            const float place = walker.Frame(static_cast<float>(now), std::max(now - late - 1, 0));
            const float hurry = 1 + static_cast<float>(late + 1) / 6;
            EXPECT_GE(place - former, -1e-4F) << late << " late, tick " << now;
            EXPECT_LE(place - former, hurry * Walker::k_pace + 1e-4F) << late << " late, tick " << now;
            if (late == 0 || now > k_start + late + 6)
                EXPECT_FLOAT_EQ(place, walker.At(static_cast<float>(now)).place.position.x) << late << " late";
            former = place;
        }
    }
}

TEST(CorrectionTest, SuddenLungeIsSpreadOverSeveralFrames)
{
    constexpr int k_late = 15;
    for (const int lungeKnownAt : {50, 51}) // together with the start, or while that is still being caught up
    {
        Walker walker;
        float former = 0;
        for (int now = 1; now <= 70; ++now)
        {
            if (now == 50)
                walker.start = 50 - k_late;
            if (now == lungeKnownAt)
                walker.lunge = 1;
            const float place = walker.Frame(static_cast<float>(now), std::max(now - k_late - 1, 0));
            EXPECT_LT(place - former, 0.6F) << "tick " << now << ", lunge known at " << lungeKnownAt;
            former = place;
        }
    }
}

TEST(CorrectionTest, WhileTimeStandsStill_SoDoesThePicture)
{
    Walker walker;
    walker.Frame(30.5F, 0);
    walker.start = 20;
    const float place = walker.Frame(30.5F, 10);
    EXPECT_LT(place, 0.1F);
    for (int frame = 0; frame < 10; ++frame)
        EXPECT_EQ(walker.Frame(30.5F, 10), place);
}

TEST(CorrectionTest, WhoIsNeverLate_GlidesToHisPlace_UnlessASuperHasPutHimElsewhere)
{
    for (const auto& [start, seen] : {std::pair(10, 0.0F), {-30, 6.0F}})
    {
        Walker walker;
        walker.mayBeLate = false;
        walker.Frame(30, 0);
        walker.start = start;
        EXPECT_FLOAT_EQ(walker.Frame(30, 10), seen);
        walker.Frame(60, 30);
        EXPECT_NEAR(walker.Frame(61, 60), walker.At(61).place.position.x, 0.01F);
    }
}

TEST(CorrectionTest, WhoseDashTurnsOutToBeWrong_GlidesBack_HoweverFarHeSeemedToGo)
{
    Walker walker;
    walker.start = 10;
    walker.lunge = 3;
    EXPECT_FLOAT_EQ(walker.Frame(40, 0), 6);
    walker.start = 1000;
    EXPECT_FLOAT_EQ(walker.Frame(40, 10), 6);
    EXPECT_GT(walker.Frame(41, 40), 4);
    EXPECT_NEAR(walker.Frame(70, 41), 0, 0.01F);
}

// Moves the battle clock back, as can happen between two frames.
TEST(CorrectionTest, NobodyIsShownAsHeWasBeforeTheFight)
{
    Walker walker;
    walker.Frame(2, 0);
    walker.start = 0;
    walker.Frame(2, 0);
    EXPECT_NEAR(walker.Frame(0.5F, 0), 0, 2 * Walker::k_pace);
}

} // namespace
} // namespace ZUB
