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
    std::string battleContent; // what the player's game makes of a battle: others would see another fight
    PlayerProperties properties;
};

// Finds opponents for players who look for one. Times are in seconds, on the caller's clock.
class Pairing
{
public:
    // Gives the battle's id.
    using StartBattle = std::function<std::uint32_t(const std::array<Fighter, 2>&, bool isRanked)>;

    explicit Pairing(StartBattle startBattle) : _startBattle(std::move(startBattle)) {}

    // Takes the place of the player's former ticket, also in the search if that one still goes on. Gives its id.
    std::string Look(Fighter fighter, double now);
    // For two who know each other: their battle begins at once. The ticket is the first one's, and has failed if their
    // games don't fit together.
    std::string Fight(std::array<Fighter, 2> fighters, double now);

    // What has become of the ticket; nothing when there is none, or when it is another player's.
    std::optional<AssignmentStatus> Ask(const std::string& playerId, const std::string& ticketId, double now);
    // Gives what the ticket had come to, as Ask does.
    std::optional<AssignmentStatus> Cancel(const std::string& playerId, const std::string& ticketId);

    // The battle never began. Whoever has backed out waits for the next one, longer each time. The other one goes on
    // looking.
    void CallOff(const RelayedBattle& battle, double now);

private:
    struct Ticket
    {
        std::string id;
        Fighter fighter;
        double since = 0;
        double asked = 0; // last
        AssignmentStatus status = AssignmentStatus::InProgress;
        std::uint32_t battle = 0; // once an opponent is found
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
