#pragma once

#include <algorithm>
#include <chrono>
#include <thread>

namespace Platform
{

// Keeps frames from following each other too fast.
class FramePace
{
public:
    // Until the next frame may begin. A late one isn't caught up with.
    void Wait(int framesPerSecond)
    {
        // A little early: where showing a frame waits for the display, that alone sets the pace.
        constexpr double k_early = 0.03;
        const std::chrono::duration<double> frame((1 - k_early) / framesPerSecond);
        _due = std::max(_due + std::chrono::duration_cast<Clock::duration>(frame), Clock::now());
        std::this_thread::sleep_until(_due);
    }

private:
    using Clock = std::chrono::steady_clock;
    Clock::time_point _due = Clock::now();
};

} // namespace Platform
