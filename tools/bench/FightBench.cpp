#include "app/Game.h"
#include "app/GameRobot.h"
#include "app/GameViews.h"
#include "app/Thumb.h"
#include "framework/screens/ScreenStackModel.h"
#include "platform/audio/AudioMixer.h"
#include "platform/base/Bin.h"
#include "platform/base/Log.h"
#include "platform/container/Scope.h"
#include "platform/frame/FrameLoop.h"
#include "platform/ui/Interface.h"
#include "tools/bench/Benches.h"
#include "tools/bench/Harness.h"

#include <chrono>
#include <filesystem>
#include <thread>
#include <unistd.h>

using namespace ZUB;

namespace
{

constexpr double k_frame = 1.0 / 60;

// The whole game, as a player has it, with drawing and all else timed apart.
struct PlayedGame
{
    explicit PlayedGame(const std::string& folder) : game(frames, {.dataFolder = folder, .seed = 1}, RegisterGameViews)
    {
        interface.isDrawn = false; // but by us
    }

    struct Frame
    {
        double work = 0;    // ms of this thread
        double drawing = 0; // ms
    };

    Frame Step()
    {
        const auto begin = std::chrono::steady_clock::now();
        const double workBegin = Bench::WorkedTime();
        frames.Step(k_frame);
        const double work = Bench::WorkedTime() - workBegin;
        const auto drawingBegin = std::chrono::steady_clock::now();
        interface.renderer.Draw(interface.graphics);
        const std::chrono::duration<double, std::milli> drawing = std::chrono::steady_clock::now() - drawingBegin;
        std::this_thread::sleep_until(begin + std::chrono::duration<double>(k_frame));
        return {work * 1e3, drawing.count()};
    }

    std::vector<Frame> StepUntil(const std::function<bool()>& isDone, int most)
    {
        std::vector<Frame> steps;
        while (static_cast<int>(steps.size()) < most && !isDone())
            steps.push_back(Step());
        return steps;
    }

    std::vector<Frame> Step(int count)
    {
        return StepUntil([] { return false; }, count);
    }

    std::string TopScreen() const
    {
        const auto stack = game.Root().Resolve<IObservableScreenStackModel>()->ScreenStack()->GetSilently();
        return stack->empty() ? "" : stack->back()->ControllerType().Name();
    }

    Platform::FrameLoop frames;
    Platform::Interface interface{frames, "Fight", 720, 1280, GameScenes()};
    Platform::AudioMixer mixer{frames, Platform::AudioMixer::Output::Pull};
    Game game;
};

// In ms; 0 for none.
struct Goals
{
    double drawing = 0;
    double work = 0;
    double slowWork = 0; // of which 99 of 100 frames stay below
    double slowestWork = 0;
};

void Report(const std::string& name, const std::vector<PlayedGame::Frame>& steps, const Goals& goals)
{
    Bench::Check(!steps.empty(), name);
    const auto sorted = [&](double PlayedGame::Frame::* part) {
        std::vector<double> times;
        std::ranges::transform(steps, std::back_inserter(times), part);
        std::ranges::sort(times);
        return times;
    };
    const auto drawing = sorted(&PlayedGame::Frame::drawing);
    const auto work = sorted(&PlayedGame::Frame::work);
    Bench::Row(name + ": drawing", drawing[drawing.size() / 2], "ms", goals.drawing);
    Bench::Row("  the slowest frame", drawing.back(), "ms");
    Bench::Row("  all else", work[work.size() / 2], "ms", goals.work);
    Bench::Row("  all else, the slowest of 100 frames", work[work.size() * 99 / 100], "ms", goals.slowWork);
    Bench::Row("  all else, the slowest frame", work.back(), "ms", goals.slowestWork);
}

} // namespace

void Bench::Fight()
{
    Heading("A fight in the whole game, at 720 x 1280");
    const auto formerSink = Platform::Log::SetSink([](const Platform::Log::Entry&) {});
    const std::string folder = "/dev/shm/zub-bench-" + std::to_string(getpid());
    {
        PlayedGame played(folder);
        const auto press = [&](const char* button) {
            played.StepUntil([&] { return FindButton(button).has_value(); }, 2000);
            const auto place = FindButton(button);
            Check(place.has_value(), button);
            using Kind = Platform::InputEvent::Kind;
            played.interface.pointers.Handle({.kind = Kind::PointerDown, .position = *place});
            played.Step();
            const double workBegin = WorkedTime();
            played.interface.pointers.Handle({.kind = Kind::PointerUp, .position = *place});
            return (WorkedTime() - workBegin) * 1e3;
        };
        press("Reject");
        played.Step(120);
        Report("home", played.Step(240), {});

        const double tap = press("Fight");
        Row("the tap on Fight", tap, "ms", 4);
        const auto isShown = [&](const char* screen) {
            return [&played, screen] { return played.TopScreen() == screen; };
        };
        const auto way = played.StepUntil(isShown("BattleLoadingController"), 600);
        Row("frames from the tap on Fight to the versus screen", static_cast<double>(way.size()), "", 12);
        const Thumb thumb(played.frames, played.interface.pointers);
        Report("the versus screen", played.StepUntil(isShown("BattleScreen"), 2000), {.slowestWork = 4});
        Report("until the first blows", played.Step(200), {.slowestWork = 4});
        Report("the fight", played.Step(600), {.drawing = 14, .work = 0.5, .slowWork = 2});
    }
    Platform::Bin::Empty();
    std::filesystem::remove_all(folder);
    Platform::Log::SetSink(formerSink);
}
