#include "app/Thumb.h"
#include "platform/base/WaitFor.h"
#include "tools/bench/Benches.h"
#include "tools/bench/Harness.h"
#include "tools/bench/PlayedGame.h"
#include "tools/bench/Sandbox.h"

#include <algorithm>
#include <chrono>

namespace
{

struct Frame
{
    double work = 0;    // ms of this thread's CPU time
    double drawing = 0; // ms
};

Frame DrawnFrame(Bench::PlayedGame& game)
{
    const double work = game.Work();
    const auto begin = std::chrono::steady_clock::now();
    if (Bench::IsTimed())
        game.interface.renderer.Draw(game.interface.graphics);
    const std::chrono::duration<double, std::milli> drawing = std::chrono::steady_clock::now() - begin;
    game.Rest();
    return {work, drawing.count()};
}

std::vector<Frame> DrawnFrames(Bench::PlayedGame& game, int count)
{
    std::vector<Frame> frames(static_cast<std::size_t>(Bench::Runs(count)));
    std::ranges::generate(frames, [&] { return DrawnFrame(game); });
    return frames;
}

// Upper limits in ms; 0 means no limit.
struct Goals
{
    double drawing = 0;
    double work = 0;
    double slowWork = 0; // 99th percentile
    double slowestWork = 0;
};

void Report(const std::string& name, const std::vector<Frame>& steps, const Goals& goals)
{
    Bench::Check(!steps.empty(), name);
    const auto sorted = [&](double Frame::* part) {
        std::vector<double> times;
        std::ranges::transform(steps, std::back_inserter(times), part);
        std::ranges::sort(times);
        return times;
    };
    const auto drawing = sorted(&Frame::drawing);
    const auto work = sorted(&Frame::work);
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
    const Sandbox sandbox;
    PlayedGame game(sandbox.path);
    game.Press("Reject");
    game.WaitFor("Fight");
    DrawnFrames(game, 120);
    Report("home", DrawnFrames(game, 240), {});

    Row("the tap on Fight", game.Press("Fight"), "ms", 4);
    const auto way = game.StepUntil("the versus screen", [&] { return game.IsShown("BattleLoadingController"); });
    Row("frames from the tap on Fight to the versus screen", way.frames, "", 12);
    const ZUB::Thumb thumb(game.frames, game.interface.pointers);
    std::vector<Frame> versus;
    Platform::WaitFor(
        "the fight", [&] { return game.IsShown("BattleScreen"); }, [&] { versus.push_back(DrawnFrame(game)); });
    Report("the versus screen", versus, {.slowestWork = 4});
    Report("until the first blows", DrawnFrames(game, 200), {.slowestWork = 4});
    Report("the fight", DrawnFrames(game, 600), {.drawing = 14, .work = 0.5, .slowWork = 2});
}
