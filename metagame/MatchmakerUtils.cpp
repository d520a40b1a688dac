#include "metagame/MatchmakerUtils.h"

#include "platform/async/When.h"
#include "platform/base/Log.h"
#include "platform/base/Text.h"
#include "platform/frame/FrameLoop.h"
#include "services/Matchmaking.h"

namespace ZUB
{
namespace
{

using enum MatchmakerPollingResult;
using Platform::CancellationToken;
using Platform::Format;
using Platform::Task;
namespace Log = Platform::Log;

constexpr const char* k_fleetId = "zub";
constexpr double k_pollingInterval = 1; // seconds

const char* NameOf(AssignmentStatus status)
{
    constexpr const char* k_names[] = {"Timeout", "Failed", "InProgress", "Found"};
    return k_names[static_cast<int>(status) - static_cast<int>(AssignmentStatus::Timeout)];
}

MatchmakingResult Failure(MatchmakerPollingResult reason, std::string message)
{
    MatchmakingResult result;
    result.result = reason;
    result.resultMessage = std::move(message);
    return result;
}

MatchmakingResult ResultOf(const ServerAssignment& found)
{
    if (!found.port)
        return Failure(MatchAssignmentError, Format("Port missing? - {0}\n-{1}", "", found.message));
    MatchmakingResult result;
    result.ip = found.ip;
    result.port = *found.port;
    result.resultMessage = found.message;
    return result;
}

} // namespace

Task<MatchmakingResult>
MatchmakerUtils::Matchmake(std::vector<std::string> playerIds, int trophies, CancellationToken cancellation)
{
    std::string ticketId;
    try
    {
        ticketId = co_await CreateTicket(std::move(playerIds), trophies);
    }
    catch (const VersionMismatchError& error)
    {
        co_return Failure(VersionMismatch, error.what());
    }
    catch (const MatchmakingError& error)
    {
        co_return Failure(TicketCreationError, error.what());
    }
    try
    {
        co_return co_await Poll(std::move(ticketId), std::move(cancellation));
    }
    catch (const MatchmakingError& error)
    {
        co_return Failure(TicketRetrievalError, error.what());
    }
}

Task<std::string> MatchmakerUtils::CreateTicket(std::vector<std::string> playerIds, int trophies)
{
    const auto regions = co_await _service.MeasureRegions({k_fleetId});
    Log::Info(Format("QoS results count: {0}", regions.size()));
    for (const auto& region : regions)
        Log::Info(Format("QoS result for {0}: {1}ms - {2}%", region.region, region.latency, region.packetLoss));

    MatchmakingTicket ticket{.queue = "main", .attributes = {{"Version", "0.3"}}};
    for (auto& id : playerIds)
        ticket.players.push_back({std::move(id), trophies, regions});
    co_return co_await _service.CreateTicket(std::move(ticket));
}

Task<MatchmakingResult> MatchmakerUtils::Poll(std::string ticketId, CancellationToken cancellation)
{
    while (!cancellation.IsCancellationRequested())
    {
        const auto assignment = co_await _service.GetTicket(ticketId);
        if (cancellation.IsCancellationRequested())
            break; // ignores the answer, even if a match was found
        if (assignment)
        {
            const char* const status = NameOf(assignment->status);
            switch (assignment->status)
            {
            case AssignmentStatus::Timeout:
            case AssignmentStatus::Failed:
                co_return Failure(
                    MatchAssignmentError, Format("Ticket: {0} - {1} - {2}", ticketId, status, assignment->message));
            case AssignmentStatus::Found:
                co_return ResultOf(*assignment);
            case AssignmentStatus::InProgress:
                Log::Info(Format("Polled Ticket: {0} Status: {1} ", ticketId, status));
            }
        }
        co_await Platform::WhenAny({_frames.DelayRealTime(k_pollingInterval, cancellation)});
    }
    Log::Info("Cancelling " + ticketId);
    co_await _service.DeleteTicket(ticketId);
    co_return Failure(TicketCancellationError, "Cancelled Matchmaking");
}

} // namespace ZUB
