#include "fighters/Recovery.h"

#include <gtest/gtest.h>

namespace Art
{
namespace
{

// Balancing decides how many recovery frames a blow has. The fighter mustn't stand still in any of them.
TEST(RecoveryTest, FillsWhateverTimeThereIs)
{
    constexpr float k_blow = 10;
    constexpr float k_longest = 20; // ticks between two poses
    for (const float open : {6, 12, 25, 26, 34, 50, 73, 120, 300})
    {
        Choreography moves;
        moves.Add(0, "Guard");
        moves.Add(k_blow, "Cut", Easing::Swing);
        Recover(moves, FindPose("Cut"), k_blow + 5, k_blow + open);
        EXPECT_EQ(moves.End(), k_blow + open);
        for (std::size_t i = 2; i < moves.beats.size(); i++)
        {
            const Beat& before = moves.beats[i - 1];
            const Beat& beat = moves.beats[i];
            EXPECT_LE(beat.tick - before.tick, k_longest) << "at " << beat.tick << " of " << open;
            EXPECT_GT(Length(beat.pose.hips - before.pose.hips), 0.02F) << "at " << beat.tick << " of " << open;
        }
    }
}

} // namespace
} // namespace Art
