#include "views/battle/TestLateFight.h"

#include <gtest/gtest.h>

namespace ZUB
{
namespace
{

// At a latency of 100 ms each way, a blow becomes known when it has almost landed.
TEST(LateFightTest, WhatIsFoundOutLate_IsCaughtUpWithoutALeap_AndTheOwnInputsAreNot)
{
    const NetworkDelay lateness = NetworkDelay::Of(0.1);
    LateFight fight(2400, 3); // the opponent leaps back, when the super is already striking him in the prediction
    const auto straight = fight.Watch({});
    const auto seen = fight.Watch(lateness);
    const auto jumpsOf = [&](std::size_t first, std::size_t end) {
        return JumpsOf(seen, straight, lateness, first, end);
    };
    EXPECT_LT(jumpsOf(0, ShownFrame::k_parts).farthest, 0.9F) << "the own body, even when a dash is taken back";
    EXPECT_LT(jumpsOf(ShownFrame::k_parts, ShownFrame::k_camera).farthest, 1)
        << "the opponent's, whose fists are quick";
    EXPECT_LT(jumpsOf(ShownFrame::k_camera, ShownFrame::k_camera + 1).farthest, 0.3F) << "the camera";

    // The animation of a blow depends on where the opponent is. So the player's own body can't be right while the
    // opponent is mispredicted, if he is within reach or predicted to be.
    const auto isMistaken = [&](std::size_t frame) {
        constexpr float k_reach = 3;
        constexpr float k_elsewhere = 0.25F;
        const ShownFrame& late = seen[frame];
        const ShownFrame& real = straight[frame];
        const auto distance = [](const ShownFrame& one) {
            return Length(one.places[ShownFrame::k_parts] - one.places[0]);
        };
        const float gap = Length(late.places[ShownFrame::k_parts] - real.places[ShownFrame::k_parts]);
        return (late.states[1] != real.states[1] || gap > k_elsewhere) &&
               std::min(distance(late), distance(real)) < k_reach;
    };
    int undisturbed = 0; // frames since the last misprediction
    int shown = 0;
    for (std::size_t frame = 60; frame < seen.size(); ++frame)
    {
        undisturbed = seen[frame].states[0] == straight[frame].states[0] && !isMistaken(frame) ? undisturbed + 1 : 0;
        if (undisturbed < 20)
            continue;
        ++shown;
        for (std::size_t place = 0; place < ShownFrame::k_parts; ++place)
            ASSERT_LT(Length(seen[frame].places.at(place) - straight[frame].places.at(place)), 0.25F)
                << "place " << place << " in frame " << frame;
    }
    EXPECT_GT(shown, 600);
}

} // namespace
} // namespace ZUB
