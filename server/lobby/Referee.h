#pragma once

#include "server/lobby/BattleJudge.h"
#include "server/relay/RelayedBattle.h"
#include "services/BackendRequests.h"

#include <functional>
#include <limits>
#include <map>
#include <mutex>
#include <vector>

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

    // The report ("BattleFinished") as it is to be carried out. The battles are the player's ranked ones that the relay
    // still has. Throws a BackendException for a report that can't be true.
    ExecuteFunctionRequest Correct(
        const std::string& playerId, const ExecuteFunctionRequest& report, const std::vector<RelayedBattle>& battles,
        double now);

    // The relay has let go of the battle.
    void End(const RelayedBattle& battle, double now);
    // The player's game loads what the player has: it has no battle left to report.
    void Forget(const std::string& playerId);
    // Forgets what is long past.
    void Update(double now);

private:
    // What was heard last of a player's battles.
    struct News
    {
        std::string result; // as it was booked; empty if the game was believed
        std::string key;    // of the game's report; empty until it comes
        double time = -std::numeric_limits<double>::infinity();

        bool IsReportDue() const { return key.empty() && !result.empty(); }
    };

    void Decide(const RelayedBattle& battle, const BattleVerdict& verdict, double now);
    void Load(double now);
    void Save() const;

    const std::string _path;
    const Book _book;

    std::mutex _mutex;
    BattleJudge _judge;
    std::map<std::uint32_t, double> _decided; // battles, and when
    std::map<std::string, News> _news;        // by player
};

} // namespace ZUB
