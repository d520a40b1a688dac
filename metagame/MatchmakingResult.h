#pragma once

#include "framework/screens/INavigationNodeParameter.h"

#include <string>

namespace ZUB
{

enum class MatchmakerPollingResult
{
    Success,
    TicketCreationError,
    TicketCancellationError, // also if the player cancelled
    TicketRetrievalError,
    MatchAssignmentError,
    VersionMismatch,
};

// Where the online match is played, or why there is none.
struct MatchmakingResult final : INavigationNodeParameter
{
    std::string ToJson() const override;

    std::string ip;
    int port = 0;
    MatchmakerPollingResult result = MatchmakerPollingResult::Success;
    std::string resultMessage;
};

void PrintDebugLog(const MatchmakingResult& result);

} // namespace ZUB
