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

// What players have in common: accounts, avatars, chat and fights.
struct SharedServices
{
    std::shared_ptr<IBackend> backend;
    std::shared_ptr<IAvatarService> avatars;
    std::shared_ptr<IChatService> chat;
    std::shared_ptr<IMatchmaking> matchmaking;
    std::shared_ptr<IBattlePasses> battlePasses;
};

// For all who play on this machine. There is no server to fight on.
SharedServices OpenSharedServices(
    const GameSettings& settings, const std::string& shopKeyPath, IAvatarStudio& studio, Platform::FrameLoop& frames);

// For all who play on the same server. In the folder lies what this device knows of it, and of no other.
SharedServices ConnectToServer(const ServerAddress& address, const std::string& folder, Platform::FrameLoop& frames);

} // namespace ZUB
