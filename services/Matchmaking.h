#pragma once

#include "platform/async/Task.h"

#include <map>
#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

// Brings players together for a battle, and finds a game server for them.
namespace ZUB
{

// A refusal or a failed connection. Any other exception is a bug.
class MatchmakingError : public std::runtime_error
{
public:
    using std::runtime_error::runtime_error;
};

// The server has another version of the game, so this client can't fight there.
class VersionMismatchError final : public MatchmakingError
{
public:
    using MatchmakingError::MatchmakingError;
};

struct RegionQuality
{
    std::string region;
    double packetLoss = 0; // percent
    double latency = 0;    // ms, on average
};

struct TicketPlayer
{
    std::string id; // the backend's player id
    int trophies = 0;
    std::vector<RegionQuality> regions;
};

// A request for a battle: for one player who looks for an opponent, or for two who want to fight each other.
struct MatchmakingTicket
{
    std::string queue;
    std::map<std::string, std::string> attributes;
    std::vector<TicketPlayer> players;
};

enum class AssignmentStatus
{
    Timeout = 1, // no opponent was found
    Failed,
    InProgress,
    Found,
};

struct ServerAssignment
{
    AssignmentStatus status = AssignmentStatus::InProgress;
    std::string ip;
    std::optional<int> port;
    std::string message;
};

// Tasks complete immediately or in a later frame. Failed tasks throw a MatchmakingError.
class IMatchmaking
{
public:
    virtual ~IMatchmaking() = default;

    virtual Platform::Task<> SignInAnonymously() = 0;
    virtual bool IsSignedIn() const = 0; // signed in and authorised
    virtual std::string PlayerId() const = 0;
    virtual void SignOut() = 0;

    // Measures the connection to each region where the fleets have servers. The best region comes first.
    virtual Platform::Task<std::vector<RegionQuality>> MeasureRegions(std::vector<std::string> fleetIds) = 0;

    // Returns the ticket's id.
    virtual Platform::Task<std::string> CreateTicket(MatchmakingTicket ticket) = 0;
    // The ticket's status; null if the service hasn't reported one yet.
    virtual Platform::Task<std::optional<ServerAssignment>> GetTicket(std::string ticketId) = 0;
    virtual Platform::Task<> DeleteTicket(std::string ticketId) = 0;
};

} // namespace ZUB
