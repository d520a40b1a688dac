#include "server/lobby/Pairing.h"

#include "server/relay/RelayedBattle.h"
#include "services/local/Texts.h"

#include <cstdlib>

namespace ZUB
{
namespace
{

// In seconds.
constexpr double k_strictSearch = 5; // how long a search only considers opponents with a similar number of trophies
constexpr double k_longestSearch = 15;
constexpr double k_abandoned = 5;     // a ticket is dropped if its client hasn't asked about it for this long
constexpr double k_present = 2.5;     // a player isn't matched if the client hasn't asked for this long
constexpr double k_longestStart = 60; // how long a found battle's ticket is kept, in case the battle is called off
constexpr double k_firstPenalty = 10;
constexpr double k_forgiven = 60.0 * 60;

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
    Forget(now);
    const auto found = _tickets.find(playerId);
    if (found == _tickets.end() || found->second.id != ticketId)
        return std::nullopt;
    Ticket& ticket = found->second;
    ticket.asked = now;
    if (ticket.status == AssignmentStatus::InProgress)
    {
        // Checked first, so that opponents who never join don't prolong the search.
        if (now - ticket.since >= k_longestSearch)
            ticket.status = AssignmentStatus::Timeout;
        else if (Ticket* const opponent = FindOpponent(ticket, now))
        {
            opponent->battle = ticket.battle = _startBattle({opponent->fighter, ticket.fighter}, true);
            opponent->status = ticket.status = AssignmentStatus::Found;
        }
    }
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

void Pairing::CallOff(const RelayedBattle& battle, double now)
{
    for (std::size_t slot = 0; slot < 2; ++slot)
    {
        const std::string& player = battle.settings.playerIds[slot];
        if (battle.hasBackedOut[slot])
        {
            Penalty& penalty = _penalties[player];
            penalty = {penalty.seconds > 0 ? 2 * penalty.seconds : k_firstPenalty, now};
            continue;
        }
        const auto found = _tickets.find(player);
        if (found == _tickets.end() || found->second.battle != battle.id)
            continue;
        found->second.status = AssignmentStatus::InProgress;
        // This player isn't matched until the client asks again, because it may still be joining the battle.
        found->second.asked = now - k_present;
    }
}

void Pairing::Forget(double now)
{
    std::erase_if(_tickets, [now](const auto& entry) {
        const Ticket& ticket = entry.second;
        return now - ticket.asked > (ticket.status == AssignmentStatus::Found ? k_longestStart : k_abandoned);
    });
    std::erase_if(_penalties, [now](const auto& entry) {
        return now - entry.second.since > std::max(entry.second.seconds, k_forgiven);
    });
}

Pairing::Ticket& Pairing::Add(Fighter fighter, double now)
{
    const auto [entry, isNew] = _tickets.try_emplace(fighter.playerId);
    Ticket& ticket = entry->second;
    const double since = isNew || ticket.status != AssignmentStatus::InProgress ? now : ticket.since;
    return ticket = {.id = RandomId(), .fighter = std::move(fighter), .since = since, .asked = now};
}

bool Pairing::IsLooking(const Ticket& ticket, double now) const
{
    const auto penalty = _penalties.find(ticket.fighter.playerId);
    return ticket.status == AssignmentStatus::InProgress && now - ticket.asked < k_present &&
           (penalty == _penalties.end() || now - penalty->second.since >= penalty->second.seconds);
}

// Finds the player with the most similar number of trophies.
Pairing::Ticket* Pairing::FindOpponent(const Ticket& ticket, double now)
{
    if (!IsLooking(ticket, now))
        return nullptr;
    Ticket* nearest = nullptr;
    int least = 0;
    for (auto& [player, other] : _tickets)
    {
        const int difference = std::abs(other.fighter.properties.trophies - ticket.fighter.properties.trophies);
        const double longestWait = now - std::min(other.since, ticket.since);
        if (&other != &ticket && IsLooking(other, now) && other.fighter.battleContent == ticket.fighter.battleContent &&
            (difference < k_equalTrophies || longestWait >= k_strictSearch) && (!nearest || difference < least))
        {
            nearest = &other;
            least = difference;
        }
    }
    return nearest;
}

} // namespace ZUB
