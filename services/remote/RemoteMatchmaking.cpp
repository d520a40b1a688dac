#include "services/remote/RemoteMatchmaking.h"

#include "services/remote/JsonFields.h"
#include "services/remote/OnlineRecords.h"
#include "services/remote/RemoteServer.h"

namespace ZUB
{
namespace
{

using Answer = Platform::Task<Platform::HttpResponse>;

// Throws a MatchmakingError unless the response has status 200.
Answer Good(Answer answer)
{
    constexpr int k_good = 200;
    try
    {
        auto response = co_await std::move(answer);
        if (response.status == k_versionMismatch)
            throw VersionMismatchError(response.body);
        if (response.status != k_good)
            throw MatchmakingError(response.body);
        co_return response;
    }
    catch (const Platform::HttpFailure& failure)
    {
        throw MatchmakingError(failure.what());
    }
}

template <typename Record>
Record ReadAnswer(const Platform::HttpResponse& response)
{
    try
    {
        return Platform::ReadJson<Record>(response.body, "answer");
    }
    catch (const Platform::JsonError& damage)
    {
        throw MatchmakingError(damage.what());
    }
}

Platform::Task<std::vector<RegionQuality>> Measure(Answer answer)
{
    using Milliseconds = std::chrono::duration<double, std::milli>;
    const auto start = std::chrono::steady_clock::now();
    co_await Good(std::move(answer));
    co_return std::vector{
        RegionQuality{.region = "server", .latency = Milliseconds(std::chrono::steady_clock::now() - start).count()}};
}

Platform::Task<std::string> ReadId(Answer answer)
{
    co_return ReadAnswer<TicketNews>(co_await Good(std::move(answer))).id;
}

Platform::Task<std::optional<ServerAssignment>> ReadAssignment(Answer answer, int port)
{
    const auto response = co_await Good(std::move(answer));
    const auto news = ReadAnswer<TicketNews>(response);
    switch (const auto status = static_cast<AssignmentStatus>(news.status))
    {
    case AssignmentStatus::Timeout:
        co_return ServerAssignment{.status = status, .message = "Nobody else is looking for a fight"};
    case AssignmentStatus::Failed:
        co_return ServerAssignment{.status = status, .message = "The other player has another version of the game"};
    case AssignmentStatus::InProgress:
        co_return ServerAssignment{};
    case AssignmentStatus::Found:
        co_return ServerAssignment{.status = status, .ip = response.address, .port = port};
    }
    throw MatchmakingError("The server tells of an unknown status");
}

Platform::Task<> Finish(Answer answer) { co_await Good(std::move(answer)); }

Platform::Task<BattlePass> ReadPass(Answer answer, int port)
{
    const auto response = co_await Good(std::move(answer));
    co_return BattlePass{response.address, ReadAnswer<PassNews>(response).pass, port};
}

} // namespace

Platform::Task<> RemoteMatchmaking::SignInAnonymously()
{
    _isSignedIn = true;
    return Platform::CompletedTask();
}

bool RemoteMatchmaking::IsSignedIn() const { return _isSignedIn && !_server->ticket.empty(); }

std::string RemoteMatchmaking::PlayerId() const { return _server->playerId; }

Platform::Task<std::vector<RegionQuality>> RemoteMatchmaking::MeasureRegions(std::vector<std::string>)
{
    return Measure(_server->Ask({.path = "/ping", .method = "GET"}));
}

Platform::Task<std::string> RemoteMatchmaking::CreateTicket(MatchmakingTicket ticket)
{
    TicketCall call;
    for (auto& player : ticket.players)
        call.playerIds.push_back(std::move(player.id));
    return ReadId(_server->Ask(
        {.path = "/tickets",
         .body = [call](const SecretExchange&) { return WriteRecord(call); },
         .ticket = _server->ticket}));
}

Platform::Task<std::optional<ServerAssignment>> RemoteMatchmaking::GetTicket(std::string ticketId)
{
    return ReadAssignment(
        _server->Ask({.path = "/tickets/" + ticketId, .ticket = _server->ticket, .method = "GET"}), _server->Port());
}

Platform::Task<> RemoteMatchmaking::DeleteTicket(std::string ticketId)
{
    return Finish(_server->Ask({.path = "/tickets/" + ticketId, .ticket = _server->ticket, .method = "DELETE"}));
}

Platform::Task<BattlePass> RemoteMatchmaking::GetPass(Platform::CancellationToken token)
{
    return ReadPass(
        _server->Ask({.path = "/pass", .ticket = _server->ticket, .method = "GET"}, std::move(token)), _server->Port());
}

} // namespace ZUB
