#include "server/lobby/Referee.h"

#include "platform/base/JsonReader.h"
#include "services/BackendError.h"
#include "services/local/Texts.h"
#include "simulation/BattleConstants.h"

#include <nlohmann/json.hpp>

namespace ZUB
{
namespace
{

// In seconds.
constexpr double k_shortestBattle = 10;
constexpr double k_reportTime = 60;
constexpr double k_forgotten = 60.0 * 60;

constexpr int k_ahead = BattleConstants::TicksPerSecond; // that a game's clock may be

struct ReportKey
{
    std::string text;
};
void Read(Platform::JsonReader& json, ReportKey& key)
{
    json.Field("IdempotencyKey", key.text);
    json.IgnoreOtherFields();
}

[[noreturn]] void Refuse(const char* text) { throw BackendException({BackendErrorCode::Refused, text}); }

ExecuteFunctionRequest ReportOf(const BattleOutcome& outcome)
{
    constexpr const char* k_names[] = {"Victory", "Defeat", "Draw"};
    // A key that the player's game chose could be one that it has used before: then nothing would be booked.
    const nlohmann::json arguments{
        {"IdempotencyKey", RandomId()},
        {"ResultType", k_names[static_cast<int>(outcome.result)]},
        {"DailyTrainingProgress", outcome.tokens}};
    return {"BattleFinished", arguments.dump()};
}

} // namespace

ExecuteFunctionRequest Referee::Correct(
    const std::string& playerId, const ExecuteFunctionRequest& report, const std::optional<RelayedBattle>& battle,
    double now)
{
    const auto key = Platform::ReadJson<ReportKey>(report.parameter, report.functionName).text;
    const std::scoped_lock lock(_mutex);
    std::erase_if(_reports, [now](const auto& entry) { return now - entry.second.time > k_forgotten; });
    if (const auto last = _reports.find(playerId); last != _reports.end())
    {
        if (last->second.key == key)
            return last->second.corrected; // the answer got lost
        if (now - last->second.time < k_shortestBattle)
            Refuse("No battle is so short");
    }
    Report& known = _reports[playerId] = {.time = now};
    if (battle && !_results.contains(battle->id))
        Look(playerId, *battle, now);
    const auto outcome = TakeOutcome(playerId);
    known.key = key;
    known.corrected = outcome ? ReportOf(*outcome) : report;
    return known.corrected;
}

// Games stay connected while they show the result.
void Referee::Look(const std::string& playerId, const RelayedBattle& battle, double now)
{
    const auto verdict = _judge.Judge(battle);
    const std::size_t slot = battle.settings.playerIds[0] == playerId ? 0 : 1;
    if (verdict.endTick <= battle.seconds * BattleConstants::TicksPerSecond + k_ahead)
        Decide(battle, verdict, now);
    else if (battle.isThere[slot])
        Refuse("The battle isn't over");
}

std::optional<BattleOutcome> Referee::TakeOutcome(const std::string& playerId)
{
    for (auto& [id, result] : _results)
        for (std::size_t slot = 0; slot < 2; ++slot)
            if (result.playerIds[slot] == playerId && result.open[slot])
                return std::exchange(result.open[slot], std::nullopt);
    return std::nullopt;
}

Referee::Result& Referee::Decide(const RelayedBattle& battle, const BattleVerdict& verdict, double now)
{
    return _results[battle.id] = {
               .playerIds = battle.settings.playerIds,
               .open = {verdict.outcomes[0], verdict.outcomes[1]},
               .since = now};
}

void Referee::End(const RelayedBattle& battle, double now)
{
    if (!battle.isRanked || battle.seconds == 0)
        return;
    const std::scoped_lock lock(_mutex);
    const auto known = _results.find(battle.id);
    Result& result = known == _results.end() ? Decide(battle, _judge.Judge(battle), now) : known->second;
    result.isRelayed = false;
}

template <typename Condition>
void Referee::BookIf(const Condition& isDue)
{
    const std::scoped_lock lock(_mutex);
    for (auto& [id, result] : _results)
        for (std::size_t slot = 0; slot < 2; ++slot)
            if (result.open[slot] && isDue(result, slot))
                _book(result.playerIds[slot], ReportOf(*std::exchange(result.open[slot], std::nullopt)));
    std::erase_if(_results, [](const auto& entry) {
        return !entry.second.isRelayed && !entry.second.open[0] && !entry.second.open[1];
    });
}

void Referee::Update(double now)
{
    BookIf([now](const Result& result, std::size_t) { return now - result.since > k_reportTime; });
}

void Referee::BookFor(const std::string& playerId)
{
    BookIf([&](const Result& result, std::size_t slot) { return result.playerIds[slot] == playerId; });
}

void Referee::BookAll()
{
    BookIf([](const Result&, std::size_t) { return true; });
}

} // namespace ZUB
