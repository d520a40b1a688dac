#pragma once

#include "server/lobby/BattleJudge.h"
#include "server/relay/RelayedBattle.h"
#include "services/BackendRequests.h"

#include <deque>
#include <functional>
#include <limits>
#include <map>
#include <mutex>
#include <vector>

namespace ZUB
{

// Keeps clients from cheating with the results that they report. Ranked battles are re-simulated from their inputs, and
// the result is recorded for both players as soon as it is known. A client that reports the battle gets that result in
// reply. Battles against the AI can't be verified, so their reports are only rate-limited. Thread-safe.
class Referee
{
public:
    // Records a result in the player's account. Must be idempotent: a report with a known key must not count again.
    using Book = std::function<void(const std::string& playerId, const ExecuteFunctionRequest& report)>;

    // The file keeps results that may still be reported, so that they survive a restart. Times are in seconds, on the
    // caller's clock.
    Referee(std::string path, Book book, double now);

    // Corrects a client's report ("BattleFinished") to the true result. `battles` are the player's ranked battles that
    // the relay hasn't ended yet. Throws a BackendException for a report that can't be true.
    ExecuteFunctionRequest Correct(
        const std::string& playerId, const ExecuteFunctionRequest& report, const std::vector<RelayedBattle>& battles,
        double now);

    // Call this when the relay has ended the battle.
    void End(const RelayedBattle& battle, double now);
    // Call this when a client loads the player's data. Clients do so before each battle, but also at other times.
    void NoteLoad(const std::string& playerId, double now);
    // Forgets old battles. Call this regularly.
    void Update(double now);

private:
    struct Report
    {
        std::string key;    // the idempotency key
        std::string result; // the recorded result that the client got in reply; empty for a battle against the AI
    };
    struct Player
    {
        static constexpr double k_never = -std::numeric_limits<double>::infinity();

        std::string result;         // the latest ranked battle's recorded result; empty if there was none
        bool mayReport = false;     // whether the client may still report that battle
        double lastSeen = k_never;  // when the client was last connected to that battle
        double loaded = k_never;    // when a client last loaded the player's data
        double reported = k_never;  // when the last new report came
        std::deque<Report> reports; // the latest ones, because clients may repeat them

        // Whether this is the client's first report of the latest ranked battle.
        bool IsDue(const ExecuteFunctionRequest& report) const;
    };

    void Decide(const RelayedBattle& battle, const BattleVerdict& verdict, double now);
    void Load(double now);
    void Save() const;

    const std::string _path;
    const Book _book;

    std::mutex _mutex;
    BattleJudge _judge;
    std::map<std::uint32_t, double> _decided; // when each battle was decided, by battle id
    std::map<std::string, Player> _players;   // by player id
};

} // namespace ZUB
