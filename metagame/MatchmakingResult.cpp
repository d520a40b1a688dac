#include "metagame/MatchmakingResult.h"

#include "platform/base/Log.h"
#include "platform/base/Text.h"

#include <nlohmann/json.hpp>

namespace ZUB
{

std::string MatchmakingResult::ToJson() const
{
    using Json = nlohmann::ordered_json;
    return Json{{"IP", ip}, {"Port", port}, {"Result", static_cast<int>(result)}, {"ResultMessage", resultMessage}}
        .dump(-1, ' ', false, Json::error_handler_t::replace);
}

void PrintDebugLog(const MatchmakingResult& result)
{
    constexpr const char* k_names[] = {"Success",
                                       "TicketCreationError",
                                       "TicketCancellationError",
                                       "TicketRetrievalError",
                                       "MatchAssignmentError",
                                       "VersionMismatch"};

    using enum MatchmakerPollingResult;
    if (result.result == TicketCancellationError)
        Platform::Log::Info("Matchmaking was cancelled");
    else if (result.result == Success)
        Platform::Log::Info(Platform::Format("Matchmaking result: {0}, {1}", result.ip, result.port));
    else
        Platform::Log::Info(Platform::Format(
            "Matchmaking failed with error {0}: {1}", k_names[static_cast<int>(result.result)], result.resultMessage));
}

} // namespace ZUB
