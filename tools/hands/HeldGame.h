#pragma once

#include "app/Game.h"
#include "framework/screens/ScreenStackModel.h"
#include "platform/audio/AudioMixer.h"
#include "platform/frame/FrameLoop.h"
#include "platform/frame/FramePace.h"
#include "platform/ui/Interface.h"

class Findings;
namespace ZUB
{
class FaultyBackend;
}

constexpr double k_frame = 1.0 / 60; // s

// The screen on top of a game; null before the first screen opens.
std::shared_ptr<const ZUB::IScreenInstanceData> TopScreen(const ZUB::Game& game);

// Finds a model of the screen on top by its type; null if that screen has no such model.
template <typename T>
std::shared_ptr<T> Find(const ZUB::Game& game)
{
    const auto screen = TopScreen(game);
    return screen ? screen->Container()->TryResolve<T>() : nullptr;
}

// The whole game, which can be closed and opened again, with a backend that can be made to fail.
class HeldGame
{
public:
    HeldGame(std::optional<ZUB::ServerAddress> server, int seed, Findings& findings);
    ~HeldGame() { Close(); }
    HeldGame(const HeldGame&) = delete;
    HeldGame& operator=(const HeldGame&) = delete;

    void Open(const std::string& dataFolder, const std::string& device, const std::string& cameraPicture);
    void Close();

    void Step(double seconds = k_frame);
    long FrameCount() const { return static_cast<long>(frames.FrameCount()); }

    const std::string& DataFolder() const { return _dataFolder; }
    const std::string& Device() const { return _device; }
    bool IsOnline() const { return _server.has_value(); }
    // The names of all open screens, from bottom to top. Dialogs have their ids added.
    const std::string& Screens() const { return _screens; }
    bool Shows(std::string_view screen) const { return _screens.find(screen) != std::string::npos; }
    // Taps the first of these buttons that can be pressed.
    void Press(std::initializer_list<const char*> buttons);

    Platform::FrameLoop frames;
    Platform::Interface interface;
    std::shared_ptr<ZUB::FaultyBackend> backend;
    std::shared_ptr<ZUB::BackendClient> client;
    std::optional<ZUB::Game> game;

private:
    void LookAtScreens();

    const std::optional<ZUB::ServerAddress> _server;
    const int _seed;
    Findings& _findings;
    const Platform::AudioMixer _mixer{frames, Platform::AudioMixer::Output::None};
    std::string _dataFolder;
    std::string _device;
    Platform::FramePace _pace;
    std::string _screens;
};
