#pragma once

#include "server/lobby/BattleJudge.h"
#include "server/relay/RelayedBattle.h"
#include "services/BackendRequests.h"

#include <functional>
#include <map>
#include <mutex>
#include <optional>
#include <set>

namespace ZUB
{

// Sees to it that games can't tell tales of their battles. A ranked battle has the result that its inputs make: it is
// booked for both players as soon as it is known, and whoever reports the battle hears what was booked. Battles against
// the machine are known to their game alone: there the referee only minds the time. For any thread.
class Referee
{
public:
    // What is booked twice under the same key counts once.
    using Book = std::function<void(const std::string& playerId, const ExecuteFunctionRequest& report)>;

    // The file keeps for the next referee what may still be reported, or asked again.
    // Times are in seconds, on the caller's clock.
    Referee(std::string path, Book book, double now);

    // The report ("BattleFinished") as it is to be carried out. The battle is the player's latest ranked one, if the
    // relay still has it. Throws a BackendException for a report that can't be true.
    ExecuteFunctionRequest Correct(
        const std::string& playerId, const ExecuteFunctionRequest& report, const std::optional<RelayedBattle>& battle,
        double now);

    // The relay has let go of the battle.
    void End(const RelayedBattle& battle, double now);
    // Forgets what comes too late to be reported.
    void Update(double now);
    // The player's game has begun anew, and knows of no former battle.
    void Forget(const std::string& playerId);

private:
    struct Report
    {
        std::string key;       // the game's; empty until it comes
        std::string parameter; // as it is booked
        double time = 0;
        bool isJudged = true; // or else believed
    };
    using Reports = std::map<std::string, Report>; // by player

    void Look(const std::string& playerId, const RelayedBattle& battle, double now);
    void Decide(const RelayedBattle& battle, const BattleVerdict& verdict, double now);
    void Load(double now);
    void Save() const;

    const std::string _path;
    const Book _book;

    std::mutex _mutex;
    BattleJudge _judge;
    std::set<std::uint32_t> _decided; // battles that the relay still has
    Reports _expected;                // of battles that are booked
    Reports _last;                    // that came from each player
};

} // namespace ZUB
