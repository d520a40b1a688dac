#include "server/lobby/Pairing.h"

#include "services/local/Texts.h"

#include <cstdlib>

namespace ZUB
{
namespace
{

// In seconds.
constexpr double k_patience = 5; // then anybody will do
constexpr double k_longestSearch = 15;
constexpr double k_abandoned = 5; // when nobody has asked for so long
constexpr double k_present = 2.5; // games ask once a second: one that hasn't may have been killed

constexpr int k_equalTrophies = 500;

} // namespace

std::string Pairing::Look(Fighter fighter, double now) { return Add(std::move(fighter), now).id; }

std::string Pairing::Fight(std::array<Fighter, 2> fighters, double now)
{
    _tickets.erase(fighters[1].playerId);
    const bool isFair = fighters[0].battleContent == fighters[1].battleContent;
    if (isFair)
        _startBattle(fighters, false);
    Ticket& ticket = Add(std::move(fighters[0]), now);
    ticket.status = isFair ? AssignmentStatus::Found : AssignmentStatus::Failed;
    return ticket.id;
}

std::optional<AssignmentStatus> Pairing::Ask(const std::string& playerId, const std::string& ticketId, double now)
{
    std::erase_if(_tickets, [now](const auto& entry) { return now - entry.second.asked > k_abandoned; });
    const auto found = _tickets.find(playerId);
    if (found == _tickets.end() || found->second.id != ticketId)
        return std::nullopt;
    Ticket& ticket = found->second;
    ticket.asked = now;
    if (ticket.status != AssignmentStatus::InProgress)
        return ticket.status;

    if (Ticket* const opponent = FindOpponent(ticket, now))
    {
        _startBattle({opponent->fighter, ticket.fighter}, true);
        opponent->status = ticket.status = AssignmentStatus::Found;
    }
    else if (now - ticket.since >= k_longestSearch)
        ticket.status = AssignmentStatus::Timeout;
    return ticket.status;
}

std::optional<AssignmentStatus> Pairing::Cancel(const std::string& playerId, const std::string& ticketId)
{
    const auto found = _tickets.find(playerId);
    if (found == _tickets.end() || found->second.id != ticketId)
        return std::nullopt;
    const auto status = found->second.status;
    _tickets.erase(found);
    return status;
}

Pairing::Ticket& Pairing::Add(Fighter fighter, double now)
{
    const std::string player = fighter.playerId;
    return _tickets[player] = {.id = RandomId(), .fighter = std::move(fighter), .since = now, .asked = now};
}

// The one whose trophies are nearest.
Pairing::Ticket* Pairing::FindOpponent(const Ticket& ticket, double now)
{
    Ticket* nearest = nullptr;
    int least = 0;
    for (auto& [player, other] : _tickets)
    {
        const int difference = std::abs(other.fighter.properties.trophies - ticket.fighter.properties.trophies);
        const double longestWait = now - std::min(other.since, ticket.since);
        if (&other != &ticket && other.status == AssignmentStatus::InProgress && now - other.asked <= k_present &&
            other.fighter.battleContent == ticket.fighter.battleContent &&
            (difference < k_equalTrophies || longestWait >= k_patience) && (!nearest || difference < least))
        {
            nearest = &other;
            least = difference;
        }
    }
    return nearest;
}

} // namespace ZUB
