#pragma once

#include "app/Game.h"
#include "app/GameRobot.h"
#include "app/GameViews.h"
#include "framework/messaging/IMessageBusPublisher.h"
#include "framework/screens/ScreenStackModel.h"
#include "platform/audio/AudioMixer.h"
#include "platform/base/Bin.h"
#include "platform/base/LogCapture.h"
#include "platform/base/Preferences.h"
#include "platform/container/ScopeBuilder.h"
#include "platform/frame/FrameLoop.h"
#include "platform/ui/Interface.h"
#include "services/local/TestEconomy.h"
#include "services/local/TestFolder.h"

#include <gtest/gtest.h>

#include <chrono>
#include <optional>

namespace ZUB
{

// For tests: the whole game with an empty data folder, and with the clock set to New Year's Day.
class TestApp
{
public:
    TestApp()
    {
        interface.isDrawn = false;
        frames.SetUtcNow(std::chrono::sys_days(std::chrono::January / 1 / 2026) + std::chrono::hours(10));
    }
    ~TestApp() { Close(); }

    // Starts the game on this device. All devices share the same backend.
    void Open(const std::string& device = "default")
    {
        Close();
        game.emplace(
            frames,
            GameSettings{
                .dataFolder = folder.File("game"),
                .device = device,
                .server = server,
                .isStepped = true,
                .seed = seed,
                .economyFolder = k_testEconomy},
            [this](Platform::ScopeBuilder& builder) {
                RegisterGameViews(builder);
                if (registrations)
                    registrations(builder);
            });
        TeachNames(robot, *game);
    }
    void Close()
    {
        game.reset();
        Platform::Bin::Empty();
    }

    void Pass(double seconds)
    {
        constexpr double k_frame = 1.0 / 60;
        for (double passed = 0; passed < seconds; passed += k_frame)
            frames.Step(k_frame);
    }

    // Presses a button by its name, or publishes a message, like the command-line option --touch.
    void Press(const std::string& step) { robot.Take(step); }

    template <PlainMessage TMessage>
    void Publish(TMessage message)
    {
        game->Root().Resolve<IMessageBusPublisher>()->Publish(std::move(message));
        Pass(0.5);
    }

    // The names of the open screens, from the bottom to the top.
    std::string Screens() const
    {
        std::string names;
        const auto stack = game->Root().Resolve<IObservableScreenStackModel>()->ScreenStack()->GetSilently();
        for (const auto& screen : stack)
            names += (names.empty() ? "" : " ") + screen->ControllerType().Name();
        return names;
    }

    // Resolves a T from the top screen's scope.
    template <typename T>
    std::shared_ptr<T> Find() const
    {
        const auto stack = game->Root().Resolve<IObservableScreenStackModel>()->ScreenStack()->GetSilently();
        return stack->back()->Container()->Resolve<T>();
    }

    // Returns the log lines that begin with this text, without the text itself, and clears the log.
    std::string TakeLog(const std::string& beginning)
    {
        std::string ends;
        for (const auto& entry : std::exchange(log.entries, {}))
            if (entry.text.starts_with(beginning))
                ends += (ends.empty() ? "" : " ") + entry.text.substr(beginning.size());
        return ends;
    }

    std::optional<int> seed;             // used by the next Open
    std::optional<ServerAddress> server; // used by the next Open
    TestFolder folder;
    Platform::Log::Capture log;
    Platform::FrameLoop frames;
    Platform::Interface interface{frames, "Test", 720, 1280, GameScenes()};
    Platform::AudioMixer mixer{frames, Platform::AudioMixer::Output::None};
    Platform::Robot robot{frames, interface};
    Game::Registrations registrations; // used by the next Open, in place of the game's own
    std::optional<Game> game;
};

// For tests that wait between presses, as a player does.
struct PlayedAppTest : testing::Test
{
    // Waits, presses, and waits again.
    void Press(const std::string& step, double seconds = 1)
    {
        app.Pass(seconds);
        app.Press(step);
        app.Pass(seconds);
    }

    TestApp app;
};

} // namespace ZUB
