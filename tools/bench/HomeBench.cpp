#include "app/Game.h"
#include "app/GameRobot.h"
#include "app/GameViews.h"
#include "platform/audio/AudioMixer.h"
#include "platform/base/Bin.h"
#include "platform/base/Log.h"
#include "platform/frame/FrameLoop.h"
#include "platform/ui/Interface.h"
#include "tools/bench/Benches.h"
#include "tools/bench/Harness.h"

#include <filesystem>
#include <thread>
#include <unistd.h>

using namespace ZUB;

namespace
{

constexpr double k_frame = 1.0 / 60;

struct Start
{
    int frames = 0;
    double work = 0; // in seconds
};

// Frames until the button can be pressed.
Start WaitFor(const char* button, Platform::FrameLoop& frames)
{
    Start start;
    while (!FindButton(button) && start.frames < 1000)
    {
        const auto next = std::chrono::steady_clock::now() + std::chrono::duration<double>(k_frame);
        const double before = Bench::WorkedTime();
        frames.Step(k_frame);
        start.work += Bench::WorkedTime() - before;
        ++start.frames;
        std::this_thread::sleep_until(next);
    }
    return start;
}

} // namespace

void Bench::Home()
{
    Heading("The way home");
    const auto formerSink = Platform::Log::SetSink([](const Platform::Log::Entry&) {});
    const std::string folder = "/dev/shm/zub-bench-" + std::to_string(getpid());
    {
        Platform::FrameLoop frames;
        Platform::Interface interface(frames, "Home", 720, 1280, GameScenes());
        interface.isDrawn = false;
        const Platform::AudioMixer mixer(frames, Platform::AudioMixer::Output::None);
        Game game(frames, {.dataFolder = folder}, RegisterGameViews);
        WaitFor("Reject", frames);
        Platform::Robot robot(frames, interface);
        TeachNames(robot, game);
        robot.Take("Reject");
    }
    Platform::Bin::Empty();
    {
        Platform::FrameLoop frames;
        Platform::Interface interface(frames, "Home", 720, 1280, GameScenes());
        interface.isDrawn = false;
        const Platform::AudioMixer mixer(frames, Platform::AudioMixer::Output::None);
        const Game game(frames, {.dataFolder = folder}, RegisterGameViews);
        const Start start = WaitFor("Fight", frames);
        Check(start.frames < 1000, "a known player comes home");
        Row("frames until a known player can press the fight button", start.frames, "", 60);
        Row("the work of these frames, without drawing and decoding", start.work * 1e3, "ms", 50);
        for (int i = 0; i < 60; ++i) // until the fighter has come, too
        {
            frames.Step(k_frame);
            std::this_thread::sleep_for(std::chrono::duration<double>(k_frame));
        }
        Row("home, standing: a frame without drawing", TimeSpread([&] { frames.Step(k_frame); }, 600).median / 1e3,
            "us");
    }
    Platform::Bin::Empty();
    std::filesystem::remove_all(folder);
    Platform::Log::SetSink(formerSink);
}
