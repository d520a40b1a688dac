#pragma once

#include "server/lobby/BattleJudge.h"
#include "server/relay/RelayedBattle.h"
#include "services/BackendRequests.h"

#include <functional>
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
    // Forgets what comes too late to be reported.
    void Update(double now);
    // The player's game has begun anew, and knows of no former battle.
    void Forget(const std::string& playerId);

private:
    struct Report
    {
        std::string key;       // the game's; empty until it comes, and one that no game has if it never will
        std::string parameter; // as it is booked; empty if the game is believed
        double time = 0;
        std::uint32_t battle = 0;
    };
    struct Decision
    {
        int endTick = 0;
        double time = 0;
    };

    void Look(const RelayedBattle& battle, double now);
    void Decide(const RelayedBattle& battle, const BattleVerdict& verdict, double now);
    void CheckTime(const std::string& playerId, const std::vector<RelayedBattle>& battles, double now) const;
    void ExpectNothing(const std::string& playerId, const std::function<bool(const Report&)>& of);
    void Load(double now);
    void Save() const;

    const std::string _path;
    const Book _book;

    std::mutex _mutex;
    BattleJudge _judge;
    std::map<std::uint32_t, Decision> _decisions;        // by battle
    std::map<std::string, std::vector<Report>> _reports; // by player, the oldest first
    std::map<std::string, double> _lastFights;           // by player: when he was last known to be in one
};

} // namespace ZUB
