#pragma once

#include "app/Game.h"
#include "framework/messaging/MessageBus.h"
#include "platform/audio/AudioMixer.h"
#include "platform/container/Scope.h"
#include "platform/frame/FrameLoop.h"
#include "platform/ui/Interface.h"
#include "tools/bench/Harness.h"

#include <chrono>
#include <functional>
#include <string>

namespace Bench
{

// The whole game, at 720 x 1280. Nothing is drawn unless the benchmark does so.
class PlayedGame
{
public:
    // A stepped game doesn't wait for the clock, and is deterministic.
    explicit PlayedGame(const std::string& dataFolder, bool isStepped = !IsTimed());

    // Work runs a frame and returns this thread's CPU time in milliseconds. Rest waits for the frame's end, while other
    // threads load and answer.
    double Work();
    void Rest() const;

    double Step() // Work and Rest
    {
        const double work = Work();
        Rest();
        return work;
    }
    double SlowestOf(int frameCount);
    struct Way
    {
        int frames = 0;
        double work = 0; // ms
    };
    Way StepUntil(std::string_view what, const std::function<bool()>& isThere);
    Way WaitFor(std::string_view button);
    // Taps the button. Returns the CPU time that the game takes to handle the release, in milliseconds.
    double Press(std::string_view button);

    template <typename TMessage>
    void Publish(TMessage message)
    {
        game.Root().Resolve<ZUB::MessageBus>()->Publish(std::move(message));
    }
    Platform::Scope& TopScreen() const;
    bool IsShown(std::string_view screen) const;

    Platform::FrameLoop frames;
    Platform::Interface interface;
    Platform::AudioMixer mixer{frames, Platform::AudioMixer::Output::Pull};
    ZUB::Game game;

private:
    const bool _isStepped;
    std::chrono::steady_clock::time_point _frameBegin;
};

} // namespace Bench
