#include "app/SharedServices.h"

#include "app/Game.h"
#include "app/LazyBackend.h"
#include "battle/online/GameClient.h"
#include "services/local/LocalAvatars.h"
#include "services/local/LocalChat.h"
#include "services/local/NoMatchmaking.h"
#include "services/remote/RemoteBackend.h"
#include "services/remote/RemoteChat.h"
#include "services/remote/RemoteMatchmaking.h"
#include "services/remote/RemoteServer.h"

namespace ZUB
{
namespace
{

struct NoBattlePasses final : IBattlePasses
{
    Platform::Task<BattlePass> GetPass(Platform::CancellationToken) override
    {
        return Platform::Task<BattlePass>::FromException(
            std::make_exception_ptr(GameServerLost("This game plays without a server.")));
    }
};

} // namespace

SharedServices OpenSharedServices(
    const GameSettings& settings, const std::string& shopKeyPath, IAvatarStudio& studio, Platform::FrameLoop& frames)
{
    const auto tokens = std::make_shared<PlayerTokens>();
    return {
        .backend = std::make_shared<LazyBackend>(
            LocalBackendSettings{
                .databasePath = settings.dataFolder + "/players.db",
                .contentFolder = settings.economyFolder,
                .shopKeyPath = shopKeyPath,
                .tokens = tokens,
                .hasThread = !settings.isStepped},
            frames),
        .avatars = std::make_shared<LocalAvatars>(
            LocalAvatarSettings{.folder = settings.dataFolder + "/avatars", .hasThread = !settings.isStepped}, studio),
        .chat = std::make_shared<LocalChat>(settings.dataFolder + "/chat", tokens),
        .matchmaking = std::make_shared<NoMatchmaking>(),
        .battlePasses = std::make_shared<NoBattlePasses>()};
}

SharedServices ConnectToServer(const ServerAddress& address, const std::string& folder, Platform::FrameLoop& frames)
{
    const auto server = RemoteServer::Create({.address = address, .folder = folder}, frames);
    const auto matchmaking = std::make_shared<RemoteMatchmaking>(server);
    return {
        .backend = std::make_shared<RemoteBackend>(server),
        .avatars = std::make_shared<RemoteAvatars>(server),
        .chat = std::make_shared<RemoteChat>(server),
        .matchmaking = matchmaking,
        .battlePasses = matchmaking};
}

} // namespace ZUB
