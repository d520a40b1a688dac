#include "views/battle/TestLateFight.h"

#include <gtest/gtest.h>

namespace ZUB
{
namespace
{

// At 100 ms each way, a blow is found out when it has almost landed.
TEST(LateFightTest, WhatIsFoundOutLate_IsCaughtUpWithoutALeap_AndTheOwnInputsAreNot)
{
    const Lateness lateness = Lateness::Of(0.1);
    LateFight fight(2400);
    const auto straight = fight.Watch({});
    const auto seen = fight.Watch(lateness);
    const auto jumpsOf = [&](std::size_t first, std::size_t end) {
        return JumpsOf(seen, straight, lateness, first, end);
    };
    EXPECT_LE(jumpsOf(0, ShownFrame::k_parts).count, 3) << "the own body: a hand or a foot, now and then";
    EXPECT_LT(jumpsOf(ShownFrame::k_parts, ShownFrame::k_camera).farthest, 2)
        << "the opponent's, whose fists are quick";
    EXPECT_LT(jumpsOf(ShownFrame::k_camera, ShownFrame::k_camera + 1).farthest, 0.5F) << "the camera";

    // Whoever is thought to stand near pushes the own body away.
    const auto isPushed = [&](std::size_t frame) {
        constexpr float k_touch = 1.5F;
        const Platform::Vector3 opponent = seen[frame].places[ShownFrame::k_parts];
        return Length(opponent - straight[frame].places[ShownFrame::k_parts]) > 0.25F &&
               Length(opponent - seen[frame].places[0]) < k_touch;
    };
    int undisturbed = 0; // frames since something that the opponent did was found out
    int shown = 0;
    int strange = 0; // frames in which the own body isn't where it would be without delay
    for (std::size_t frame = 60; frame < seen.size(); ++frame)
    {
        undisturbed = seen[frame].states[0] == straight[frame].states[0] && !isPushed(frame) ? undisturbed + 1 : 0;
        if (undisturbed < 20)
            continue;
        ++shown;
        float farthest = 0;
        for (std::size_t place = 0; place < ShownFrame::k_parts; ++place)
            farthest = std::max(farthest, Length(seen[frame].places.at(place) - straight[frame].places.at(place)));
        strange += farthest > 0.25F;
    }
    EXPECT_GT(shown, 1000);
    EXPECT_LT(strange, shown / 100);
}

} // namespace
} // namespace ZUB
