#pragma once

#include "framework/navigation/NavigationCommand.h"

#include <string>

namespace ZUB
{

enum class MatchmakerPollingResult
{
    Success,
    TicketCreationError,
    TicketCancellationError, // cancelled by the player, too
    TicketRetrievalError,
    MatchAssignmentError,
};

// Where the online match is played, or why there is none.
struct MatchmakingResult final : INavigationNodeParameter
{
    std::string ToJson() const override;

    std::string IP;
    int Port = 0;
    MatchmakerPollingResult Result = MatchmakerPollingResult::Success;
    std::string ResultMessage;
};

void PrintDebugLog(const MatchmakingResult& result);

} // namespace ZUB
