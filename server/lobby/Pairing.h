#pragma once

#include "battle/online/GameMessages.h"
#include "services/Matchmaking.h"

#include <array>
#include <functional>
#include <map>
#include <optional>
#include <string>

namespace ZUB
{

struct RelayedBattle;

struct Fighter
{
    std::string playerId;
    std::string battleContent; // hash of the battle rules and content, which must match the opponent's
    PlayerProperties properties;
};

// Finds opponents for players who look for one. Times are in seconds, on the caller's clock.
class Pairing
{
public:
    // Returns the battle's id.
    using StartBattle = std::function<std::uint32_t(const std::array<Fighter, 2>&, bool isRanked)>;

    explicit Pairing(StartBattle startBattle) : _startBattle(std::move(startBattle)) {}

    // Replaces the player's previous ticket, but keeps its waiting time if it was still searching. Returns the new
    // ticket's id.
    std::string Look(Fighter fighter, double now);
    // Starts a battle between two friends at once, and returns the first player's ticket. Its status is Failed if their
    // clients have different battle content.
    std::string Fight(std::array<Fighter, 2> fighters, double now);

    // The ticket's status; nothing if it doesn't exist or is another player's.
    std::optional<AssignmentStatus> Ask(const std::string& playerId, const std::string& ticketId, double now);
    // Returns the ticket's last status, as Ask does.
    std::optional<AssignmentStatus> Cancel(const std::string& playerId, const std::string& ticketId);

    // Call this for a battle that never began. Players who backed out are penalised: their next search has to wait,
    // longer each time. The other player's search goes on.
    void CallOff(const RelayedBattle& battle, double now);

private:
    struct Ticket
    {
        std::string id;
        Fighter fighter;
        double since = 0;
        double asked = 0; // when the client last asked for the status
        AssignmentStatus status = AssignmentStatus::InProgress;
        std::uint32_t battle = 0; // the battle's id, once an opponent is found
    };
    struct Penalty
    {
        double seconds = 0;
        double since = 0;
    };

    void Forget(double now);
    Ticket& Add(Fighter fighter, double now);
    bool IsLooking(const Ticket& ticket, double now) const;
    Ticket* FindOpponent(const Ticket& ticket, double now);

    StartBattle _startBattle;
    std::map<std::string, Ticket> _tickets;    // by player
    std::map<std::string, Penalty> _penalties; // by player
};

} // namespace ZUB
