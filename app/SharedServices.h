#pragma once

#include <memory>
#include <string>

namespace Platform
{
class FrameLoop;
}

namespace ZUB
{

class IAvatarService;
class IAvatarStudio;
class IBackend;
class IBattlePasses;
class IChatService;
class IMatchmaking;
struct GameSettings;
struct ServerAddress;

// The services that players share: accounts, avatars, chat and fights.
struct SharedServices
{
    std::shared_ptr<IBackend> backend;
    std::shared_ptr<IAvatarService> avatars;
    std::shared_ptr<IChatService> chat;
    std::shared_ptr<IMatchmaking> matchmaking;
    std::shared_ptr<IBattlePasses> battlePasses;
};

// For playing without a game server: services shared by all players on this machine.
SharedServices OpenSharedServices(
    const GameSettings& settings, const std::string& shopKeyPath, IAvatarStudio& studio, Platform::FrameLoop& frames);

// Services shared by all players on the same server. `folder` holds this device's data about this server.
SharedServices ConnectToServer(const ServerAddress& address, const std::string& folder, Platform::FrameLoop& frames);

} // namespace ZUB
