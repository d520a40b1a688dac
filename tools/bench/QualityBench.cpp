#include "app/Thumb.h"
#include "framework/messaging/SettingsMessages.h"
#include "platform/base/WaitFor.h"
#include "player/settings/QualityLevels.h"
#include "tools/bench/Benches.h"
#include "tools/bench/Harness.h"
#include "tools/bench/PlayedGame.h"
#include "tools/bench/Sandbox.h"

#include <algorithm>
#include <ctime>
#include <filesystem>
#include <span>

namespace
{

using ZUB::QualityConfigType;

struct Level
{
    QualityConfigType type;
    int level;
};

// The CPU time of all threads, in ms, because several of them draw if there is no graphics card.
double ProcessCpuTime()
{
    timespec time{};
    clock_gettime(CLOCK_PROCESS_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) * 1e-6;
}

// Plays the same fight each time, frame by frame, and returns the median time to draw.
double Drawing(const std::string& folder, std::span<const Level> levels)
{
    constexpr int k_seconds = 20;
    constexpr int k_step = 10; // every tenth frame is drawn and measured
    std::filesystem::remove_all(folder);
    Bench::PlayedGame game(folder, true);
    for (const Level& level : levels)
        game.Publish(ZUB::SetQualityConfigMessage{level.type, level.level});
    game.Press("Reject");
    game.Press("Fight");
    const ZUB::Thumb thumb(game.frames, game.interface.pointers);
    Platform::WaitFor("the fight", [&] { return game.IsShown("BattleScreen"); }, [&] { game.Work(); });
    std::vector<double> drawing;
    for (int i = 0; i < Bench::Runs(k_seconds * 60 / k_step); ++i)
    {
        for (int frame = 0; frame < k_step; ++frame)
            game.Work();
        const double before = ProcessCpuTime();
        if (Bench::IsTimed())
            game.interface.renderer.Draw(game.interface.graphics);
        drawing.push_back(ProcessCpuTime() - before);
    }
    std::ranges::nth_element(drawing, drawing.begin() + std::ssize(drawing) / 2);
    return drawing[drawing.size() / 2];
}

} // namespace

void Bench::Quality()
{
    Heading("What the picture's settings save, of the work to draw a fight");
    const Sandbox sandbox;
    using enum QualityConfigType;
    const Level best{GraphicsQuality, 4};
    const auto measure = [&](std::initializer_list<Level> levels) { return Drawing(sandbox.path, levels); };
    const double most = measure({best});
    Row("very high", most, "ms of all threads");
    const auto compare = [&](const char* name, std::initializer_list<Level> levels, double goal = 0) {
        Row(name, measure(levels) / most, "of it", goal);
    };
    compare("high", {{GraphicsQuality, 3}});
    compare("medium", {{GraphicsQuality, 2}});
    compare("low", {{GraphicsQuality, 1}}, 0.45);
    compare("very low", {{GraphicsQuality, 0}}, 0.35);
    if (!IsTimed())
        return;
    compare("very high, without smooth edges", {best, {AntiAliasingQuality, 0}});
    compare("  at half the size", {best, {RenderScaleQuality, 0}});
    compare("  without shadows", {best, {ShadowsQuality, 0}});
    compare("  with the plainest shadows", {best, {ShadowsQuality, 1}});
    compare("  with hard shadows", {best, {ShadowsQuality, 2}});
    compare("  with plainer fighters", {best, {AvatarQuality, 1}});
    compare("  with the plainest fighters", {best, {AvatarQuality, 0}});
    compare("  without faces that move", {best, {AvatarFaceQuality, 0}});
    compare("  with a plain arena", {best, {EnvironmentQuality, 0}});
    compare("  without the arena's effects", {best, {EnvironmentEffectsQuality, 0}});
}
