#pragma once

#include "battle/online/GameClient.h"
#include "services/Matchmaking.h"

#include <memory>

namespace ZUB
{

class RemoteServer;

// Matchmaking on the server that the player is signed in to.
class RemoteMatchmaking final : public IMatchmaking, public IBattlePasses
{
public:
    explicit RemoteMatchmaking(std::shared_ptr<RemoteServer> server) : _server(std::move(server)) {}

    // Needs no credentials: the backend's sign-in is enough.
    Platform::Task<> SignInAnonymously() override;
    bool IsSignedIn() const override;
    std::string PlayerId() const override;
    void SignOut() override { _isSignedIn = false; }

    Platform::Task<std::vector<RegionQuality>> MeasureRegions(std::vector<std::string> fleetIds) override;

    Platform::Task<std::string> CreateTicket(MatchmakingTicket ticket) override;
    Platform::Task<std::optional<ServerAssignment>> GetTicket(std::string ticketId) override;
    Platform::Task<> DeleteTicket(std::string ticketId) override;

    Platform::Task<BattlePass> GetPass(Platform::CancellationToken token) override;

private:
    std::shared_ptr<RemoteServer> _server;
    bool _isSignedIn = false;
};

} // namespace ZUB
