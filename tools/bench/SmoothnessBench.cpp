#include "tools/bench/Benches.h"
#include "tools/bench/Harness.h"
#include "views/battle/TestLateFight.h"

// How far fighters and camera jump in an online fight, by one-way latency.
void Bench::Smoothness()
{
    Heading("Smoothness: how much farther things go in a frame than in a fight without delay");
    using ZUB::ShownFrame;
    ZUB::LateFight fight(IsTimed() ? 3600 : 300);
    const auto straight = fight.Watch({});
    Check(JumpsOf(straight, fight.Watch({}), {}, 0, ShownFrame::k_camera).farthest <= 0, "the same fight each time");
    struct Delay
    {
        const char* name;
        double seconds;
        double ownLimit, otherLimit, cameraLimit; // metres
    };
    for (const Delay& delay :
         {Delay{"50 ms", 0.05, 0.3, 0.5, 0.2}, {"100 ms", 0.1, 0.4, 0.8, 0.3}, {"150 ms", 0.15, 0.6, 1.2, 0.5}})
    {
        const auto lateness = ZUB::NetworkDelay::Of(delay.seconds);
        const auto seen = fight.Watch(lateness);
        const auto tell = [&](const char* what, std::size_t first, std::size_t end, double limit) {
            const std::string name = std::string(delay.name) + ": " + what;
            const ZUB::Jumps jumps = JumpsOf(seen, straight, lateness, first, end);
            Row(name, jumps.farthest, "m", limit);
            if (jumps.count > 0)
                Row(name + ", farther than 60 cm", jumps.count, "times");
        };
        tell("the own body", 0, ShownFrame::k_parts, delay.ownLimit);
        tell("the opponent's", ShownFrame::k_parts, ShownFrame::k_camera, delay.otherLimit);
        tell("the camera", ShownFrame::k_camera, ShownFrame::k_camera + 1, delay.cameraLimit);
    }
}
