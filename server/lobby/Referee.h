#pragma once

#include "server/lobby/BattleJudge.h"
#include "server/relay/RelayedBattle.h"
#include "services/BackendRequests.h"

#include <functional>
#include <map>
#include <mutex>
#include <optional>

namespace ZUB
{

// Sees to it that games can't tell tales of their battles. A ranked battle has the result that its inputs make, for
// those who report it and for those who don't. Battles against the machine are known to their game alone: there the
// referee only minds the time. For any thread.
class Referee
{
public:
    using Book = std::function<void(const std::string& playerId, const ExecuteFunctionRequest& report)>;

    explicit Referee(Book book) : _book(std::move(book)) {}

    // The report ("BattleFinished") as it is to be carried out. The battle is the player's latest ranked one, if the
    // relay still has it. Throws a BackendException for a report that can't be true. Times are in seconds, on the
    // caller's clock.
    ExecuteFunctionRequest Correct(
        const std::string& playerId, const ExecuteFunctionRequest& report, const std::optional<RelayedBattle>& battle,
        double now);

    // The relay has let go of the battle.
    void End(const RelayedBattle& battle, double now);
    // Books what nobody has reported in time.
    void Update(double now);
    // The player's game has begun anew, and knows of no former battle.
    void BookFor(const std::string& playerId);
    void BookAll();

private:
    struct Result
    {
        std::array<std::string, 2> playerIds;
        std::array<std::optional<BattleOutcome>, 2> open; // that aren't booked yet
        double since = 0;
        bool isRelayed = true; // still
    };
    struct Report
    {
        std::string key;
        ExecuteFunctionRequest corrected;
        double time = 0;
    };

    Result& Decide(const RelayedBattle& battle, const BattleVerdict& verdict, double now);
    void Look(const std::string& playerId, const RelayedBattle& battle, double now);
    std::optional<BattleOutcome> TakeOutcome(const std::string& playerId);
    template <typename Condition>
    void BookIf(const Condition& isDue); // (result, slot)

    const Book _book;

    std::mutex _mutex;
    BattleJudge _judge;
    std::map<std::uint32_t, Result> _results; // by battle
    std::map<std::string, Report> _reports;   // each player's last one
};

} // namespace ZUB
