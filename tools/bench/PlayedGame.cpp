#include "tools/bench/PlayedGame.h"

#include "app/GameRobot.h"
#include "app/GameViews.h"
#include "framework/screens/ScreenStackModel.h"
#include "platform/base/WaitFor.h"
#include "tools/bench/Harness.h"

#include <thread>

namespace Bench
{
namespace
{

constexpr double k_frame = 1.0 / 60;

std::shared_ptr<const ZUB::IScreenInstanceData> Top(const ZUB::Game& game)
{
    const auto stack = game.Root().Resolve<ZUB::IObservableScreenStackModel>()->ScreenStack()->GetSilently();
    return stack->empty() ? nullptr : stack->back();
}

} // namespace

PlayedGame::PlayedGame(const std::string& dataFolder, bool isStepped)
    : interface(frames, "Benchmark", 720, 1280, ZUB::GameScenes()),
      game(frames, {.dataFolder = dataFolder, .isStepped = isStepped, .seed = 1}, ZUB::RegisterGameViews),
      _isStepped(isStepped)
{
    interface.isDrawn = false;
}

double PlayedGame::Work()
{
    _frameBegin = std::chrono::steady_clock::now();
    const double before = ThreadCpuTime();
    frames.Step(k_frame);
    return (ThreadCpuTime() - before) * 1e3;
}

void PlayedGame::Rest() const
{
    if (!_isStepped)
        std::this_thread::sleep_until(_frameBegin + std::chrono::duration<double>(k_frame));
}

double PlayedGame::SlowestOf(int frameCount)
{
    double slowest = 0;
    for (int i = 0; i < frameCount; ++i)
        slowest = std::max(slowest, Step());
    return slowest;
}

PlayedGame::Way PlayedGame::StepUntil(std::string_view what, const std::function<bool()>& isThere)
{
    Way way;
    Platform::WaitFor(what, isThere, [&] {
        way.work += Step();
        ++way.frames;
    });
    return way;
}

PlayedGame::Way PlayedGame::WaitFor(std::string_view button)
{
    return StepUntil(button, [button] { return ZUB::FindButton(button).has_value(); });
}

double PlayedGame::Press(std::string_view button)
{
    using Kind = Platform::InputEvent::Kind;
    std::optional<Platform::Vector2> place;
    StepUntil(button, [&] { // waits until the button has stopped moving
        const auto last = std::exchange(place, ZUB::FindButton(button));
        return place && place == last;
    });
    interface.pointers.Handle({.kind = Kind::PointerDown, .position = *place});
    Step();
    const double before = ThreadCpuTime();
    interface.pointers.Handle({.kind = Kind::PointerUp, .position = *place});
    return (ThreadCpuTime() - before) * 1e3;
}

Platform::Scope& PlayedGame::TopScreen() const { return *Top(game)->Container(); }

bool PlayedGame::IsShown(std::string_view screen) const
{
    const auto top = Top(game);
    return top && top->ControllerType().Name() == screen;
}

} // namespace Bench
