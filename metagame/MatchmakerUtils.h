#pragma once

#include "metagame/MatchmakingResult.h"
#include "platform/async/CancellationToken.h"
#include "platform/async/Task.h"
#include "platform/container/Inject.h"

#include <string>
#include <vector>

namespace Platform
{
class FrameLoop;
}

namespace ZUB
{

class IMatchmaking;

// Finds an opponent and a game server.
class MatchmakerUtils
{
public:
    using Dependencies = Platform::Inject<IMatchmaking, Platform::FrameLoop>;
    // The service and the frame loop must outlive this object.
    MatchmakerUtils(IMatchmaking& service, Platform::FrameLoop& frames) : _service(service), _frames(frames) {}

    // Matches one player with an opponent, or two friends with each other. The service's errors and a cancellation are
    // returned as results, not thrown. The service decides on the timeout.
    Platform::Task<MatchmakingResult>
    Matchmake(std::vector<std::string> playerIds, int trophies, Platform::CancellationToken cancellation);

private:
    Platform::Task<std::string> CreateTicket(std::vector<std::string> playerIds, int trophies);
    Platform::Task<MatchmakingResult> Poll(std::string ticketId, Platform::CancellationToken cancellation);

    IMatchmaking& _service;
    Platform::FrameLoop& _frames;
};

} // namespace ZUB
