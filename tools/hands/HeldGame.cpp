#include "tools/hands/HeldGame.h"

#include "app/GameRobot.h"
#include "app/GameViews.h"
#include "framework/screens/DialogViewData.h"
#include "metagame/ReplayUploaderService.h"
#include "platform/base/Bin.h"
#include "platform/base/Preferences.h"
#include "platform/container/ScopeBuilder.h"
#include "platform/window/InputEvent.h"
#include "services/FaultyBackend.h"
#include "tools/hands/Findings.h"

#include <ctime>

using namespace Platform;
using namespace ZUB;

namespace
{

// This thread's CPU time, so that a busy machine doesn't make frames look slow.
double CpuTime()
{
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
}

} // namespace

std::shared_ptr<const IScreenInstanceData> TopScreen(const Game& game)
{
    const auto stack = game.Root().Resolve<IObservableScreenStackModel>()->ScreenStack()->GetSilently();
    return stack->empty() ? nullptr : stack->back();
}

HeldGame::HeldGame(std::optional<ServerAddress> server, int seed, Findings& findings)
    : interface(frames, "ZUB", 720, 1280, GameScenes()), _server(std::move(server)), _seed(seed), _findings(findings)
{
    using namespace std::chrono;
    if (!IsOnline())
        frames.SetUtcNow(sys_days(January / 1 / 2026) + 10h);
    interface.isDrawn = false;
}

void HeldGame::Open(const std::string& dataFolder, const std::string& device, const std::string& cameraPicture)
{
    _dataFolder = dataFolder;
    _device = device;
    const GameSettings settings{
        .dataFolder = dataFolder,
        .device = device,
        .server = _server,
        .isStepped = true,
        .cameraPicture = cameraPicture,
        .seed = _seed};
    game.emplace(frames, settings, [&](ScopeBuilder& builder) {
        RegisterGameViews(builder);
        builder.RegisterFactory([this](Scope& scope) {
            if (!client)
            {
                backend = std::make_shared<FaultyBackend>(*scope.Resolve<IBackend>(), frames);
                client = std::make_shared<BackendClient>(*backend, frames);
            }
            return client;
        });
        builder.RegisterFactory([replay = dataFolder + "/Replay.json"](Scope& scope) {
            return std::make_shared<ReplayUploaderService>(
                *scope.Resolve<BackendClient>(), *scope.Resolve<IPreferences>(), replay);
        });
    });
}

void HeldGame::Close()
{
    game.reset();
    client.reset();
    backend.reset();
    Bin::Empty();
}

void HeldGame::Step(double seconds)
{
    constexpr double k_longestFrame = 5; // seconds of CPU time
    _findings.BeginFrame(FrameCount() + 1);
    const double start = CpuTime();
    frames.Step(seconds);
    if (const double time = CpuTime() - start; time > k_longestFrame)
        _findings.Add("a frame took " + std::to_string(time) + " s");
    if (IsOnline()) // in real time, like the games of the other players
        _pace.Wait(60);
    LookAtScreens();
}

void HeldGame::LookAtScreens()
{
    std::string names;
    const auto stack = game->Root().Resolve<IObservableScreenStackModel>()->ScreenStack()->GetSilently();
    for (const auto& screen : *stack)
    {
        names += (names.empty() ? "" : " ") + std::string(screen->ControllerType().Name());
        if (const auto dialog = screen->Container()->TryResolve<DialogViewData>(); dialog)
            names += ":" + dialog->id;
    }
    if (names == _screens)
        return;
    _screens = std::move(names);
    _findings.SetScreens(_screens);
}

void HeldGame::Press(std::initializer_list<const char*> buttons)
{
    using Kind = InputEvent::Kind;
    constexpr int k_pointer = 9; // an id that random touches never use
    for (const char* const button : buttons)
        if (const auto place = FindButton(button))
        {
            for (const Kind kind : {Kind::PointerDown, Kind::PointerUp})
                interface.pointers.Handle({.kind = kind, .pointer = k_pointer, .position = *place});
            return;
        }
}
