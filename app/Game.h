#pragma once

#include "services/BackendClient.h"
#include "services/remote/RemoteServer.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>

namespace Platform
{
class FrameLoop;
class Scope;
class ScopeBuilder;
} // namespace Platform

namespace ZUB
{

struct GameSettings
{
    std::string dataFolder;              // for the data of the local backend and of all devices
    std::string device = "default";      // name of a device, which has its own preferences and identity
    std::optional<ServerAddress> server; // nullopt to play on the local backend, without a game server
    // True when frames are stepped, by a test or because there is no display. The backend then answers within the
    // frame, and the desktop shows no notifications.
    bool isStepped = false;
    std::string cameraPicture;                     // a file used in place of a camera; may be empty
    std::optional<int> seed;                       // seeds opponents, hands and fights, but never ids and keys
    std::string economyFolder = "content/backend"; // the local backend's rewards and prices
};

// The game client: its services, the root scope and the navigation tree. The caller registers the views.
class Game
{
public:
    using Registrations = std::function<void(Platform::ScopeBuilder&)>;

    Game(Platform::FrameLoop& frames, const GameSettings& settings, const Registrations& registerViews);
    // Closes the root scope and saves the preferences.
    ~Game();
    Game(const Game&) = delete;
    Game& operator=(const Game&) = delete;

    Platform::Scope& Root() const { return *_root; }
    // Whether changes are still on their way to the backend.
    bool IsSaving() const;

private:
    struct Services;

    std::unique_ptr<Services> _services;
    std::shared_ptr<Platform::Scope> _root;
};

} // namespace ZUB
