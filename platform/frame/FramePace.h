#pragma once

#include <algorithm>
#include <chrono>
#include <thread>

namespace Platform
{

// Limits the frame rate.
class FramePace
{
public:
    // Sleeps until the next frame is due. After a late frame, the following frames aren't shortened.
    void Wait(int framesPerSecond)
    {
        // Waits slightly less than a frame, so that vsync, if it is on, sets the pace.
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
