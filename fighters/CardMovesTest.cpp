#include "fighters/CardMoves.h"

#include <gtest/gtest.h>

#include <algorithm>

namespace Art
{
namespace
{

// When balancing moves a card's blow to an earlier tick, the poses before the blow mustn't delay it.
TEST(CardMovesTest, ABlow_LandsOnItsTick_HoweverSoonItIs)
{
    for (Timing timing : ReadTimings("content/battle"))
    {
        if (!IsOfCard(timing.id) || timing.blow == 0 || !timing.taps.empty())
            continue;
        for (const int blow : {timing.blow, 11, 60})
        {
            timing.blow = blow;
            const auto moves = PlayCard(timing);
            ASSERT_TRUE(moves) << timing.id;
            const auto leaves = [&](const Beat& beat) {
                return beat.tick == static_cast<float>(blow) ||
                       beat.tick == static_cast<float>(timing.ReleaseTick(blow));
            };
            EXPECT_TRUE(std::ranges::any_of(moves->beats, leaves)) << timing.id << " at " << blow;
            EXPECT_TRUE(std::ranges::is_sorted(moves->beats, {}, &Beat::tick)) << timing.id;
            EXPECT_GE(moves->End(), static_cast<float>(timing.duration)) << timing.id;
        }
    }
}

} // namespace
} // namespace Art
