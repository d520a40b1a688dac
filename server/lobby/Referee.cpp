#include "server/lobby/Referee.h"

#include "platform/base/File.h"
#include "platform/base/JsonReader.h"
#include "platform/base/Log.h"
#include "services/BackendError.h"
#include "services/local/Texts.h"
#include "simulation/BattleConstants.h"

#include <nlohmann/json.hpp>

#include <algorithm>
#include <cstdlib>
#include <filesystem>

namespace ZUB
{
namespace
{

// In seconds.
constexpr double k_shortestBattle = 10;
constexpr double k_forgotten = 60.0 * 60;

constexpr int k_ahead = BattleConstants::TicksPerSecond; // that a game's clock may be
constexpr int k_foreseen = 2 * k_ahead;                  // of a battle's last ticks, at most
constexpr int k_together = k_ahead;

constexpr std::size_t k_longestKey = 100;

struct ReportKey
{
    std::string text;
};
void Read(Platform::JsonReader& json, ReportKey& key)
{
    json.Field("IdempotencyKey", key.text);
    json.IgnoreOtherFields();
}

// A line of the file.
struct KeptReport
{
    std::string playerId;
    std::string key;
    std::string parameter;
};
void Read(Platform::JsonReader& json, KeptReport& kept) { json.Tuple(kept.playerId, kept.key, kept.parameter); }

constexpr const char* k_function = "BattleFinished";

[[noreturn]] void Refuse(const char* text) { throw BackendException({BackendErrorCode::Refused, text}); }

std::size_t SlotOf(const std::string& playerId, const RelayedBattle& battle)
{
    return battle.settings.playerIds[0] == playerId ? 0 : 1;
}

// Whether the player's game has come to the end.
bool HasSeen(const RelayedBattle& battle, std::size_t slot, int endTick)
{
    return battle.knownTicks[slot] + k_foreseen >= endTick;
}

// Both at once, and neither has seen how it ended: then it wasn't a player who left.
bool HaveLostTheServer(const RelayedBattle& battle, int endTick)
{
    const auto& [first, second] = battle.knownTicks;
    return !HasSeen(battle, 0, endTick) && !HasSeen(battle, 1, endTick) && std::abs(first - second) <= k_together;
}

std::string ParameterFor(const BattleOutcome& outcome)
{
    constexpr const char* k_names[] = {"Victory", "Defeat", "Draw"};
    // A key that the player's game chose could be one that it has used before: then nothing would be booked.
    const nlohmann::json arguments{
        {"IdempotencyKey", RandomId()},
        {"ResultType", k_names[static_cast<int>(outcome.result)]},
        {"DailyTrainingProgress", outcome.tokens}};
    return arguments.dump();
}

} // namespace

Referee::Referee(std::string path, Book book, double now) : _path(std::move(path)), _book(std::move(book))
{
    try
    {
        Load(now);
    }
    catch (const std::exception& damage) // the players' accounts are sound all the same
    {
        Platform::Log::Error("Former battles are forgotten: " + std::string(damage.what()));
    }
}

ExecuteFunctionRequest Referee::Correct(
    const std::string& playerId, const ExecuteFunctionRequest& report, const std::vector<RelayedBattle>& battles,
    double now)
{
    const auto key = Platform::ReadJson<ReportKey>(report.parameter, report.functionName).text;
    if (key.empty() || key.size() > k_longestKey)
        Refuse("A report needs a key");
    const std::scoped_lock lock(_mutex);
    auto& reports = _reports[playerId];
    if (const auto former = std::ranges::find(reports, key, &Report::key); former != reports.end())
        return {k_function, former->parameter.empty() ? report.parameter : former->parameter}; // the answer got lost

    for (const RelayedBattle& battle : battles)
        if (!_decisions.contains(battle.id))
            Look(battle, now);
    auto known = std::ranges::find(reports, "", &Report::key);
    if (known == reports.end())
    {
        CheckTime(playerId, battles, now);
        known = reports.insert(known, Report());
    }
    known->key = key;
    known->time = _lastFights[playerId] = now;
    if (known->parameter.empty())
        return report;
    Save();
    return {k_function, known->parameter};
}

void Referee::Look(const RelayedBattle& battle, double now)
{
    const auto verdict = _judge.Judge(battle);
    if (verdict.endTick <= battle.seconds * BattleConstants::TicksPerSecond + k_ahead)
        Decide(battle, verdict, now);
}

// Of a battle against the machine, which began after the player's last one.
void Referee::CheckTime(const std::string& playerId, const std::vector<RelayedBattle>& battles, double now) const
{
    const auto last = _lastFights.find(playerId);
    double pause = last == _lastFights.end() ? k_shortestBattle : now - last->second;
    for (const RelayedBattle& battle : battles)
    {
        const std::size_t slot = SlotOf(playerId, battle);
        if (battle.isThere[slot] && !_decisions.contains(battle.id))
            Refuse("The battle isn't over");
        pause = std::min(pause, battle.silence[slot]);
    }
    if (pause < k_shortestBattle)
        Refuse("No battle is so short");
}

// On the disk first: nothing is lost or booked twice, whenever the server dies.
void Referee::Decide(const RelayedBattle& battle, const BattleVerdict& verdict, double now)
{
    _decisions[battle.id] = {verdict.endTick, now};
    if (HaveLostTheServer(battle, verdict.endTick))
        return;
    const auto& players = battle.settings.playerIds;
    std::array<std::string, 2> parameters;
    for (std::size_t slot = 0; slot < 2; ++slot)
    {
        parameters[slot] = ParameterFor(verdict.outcomes[slot]);
        const bool isExpected = battle.isThere[slot] || HasSeen(battle, slot, verdict.endTick);
        _reports[players[slot]].push_back(
            {.key = isExpected ? "" : RandomId(), .parameter = parameters[slot], .time = now, .battle = battle.id});
    }
    Save();
    for (std::size_t slot = 0; slot < 2; ++slot)
        _book(players[slot], {k_function, parameters[slot]});
}

void Referee::End(const RelayedBattle& battle, double now)
{
    if (!battle.isRanked || battle.seconds == 0)
        return;
    const std::scoped_lock lock(_mutex);
    if (!_decisions.contains(battle.id))
        Decide(battle, _judge.Judge(battle), now);
    for (std::size_t slot = 0; slot < 2; ++slot)
    {
        const std::string& player = battle.settings.playerIds[slot];
        double& lastFight = _lastFights[player];
        lastFight = std::max(lastFight, now - battle.silence[slot]);
        if (!HasSeen(battle, slot, _decisions.at(battle.id).endTick)) // he was silent, but could have come back
            ExpectNothing(player, [&](const Report& report) { return report.battle == battle.id; });
    }
}

void Referee::Forget(const std::string& playerId)
{
    const std::scoped_lock lock(_mutex);
    ExpectNothing(playerId, [](const Report&) { return true; });
}

void Referee::ExpectNothing(const std::string& playerId, const std::function<bool(const Report&)>& of)
{
    bool isNew = false;
    for (Report& report : _reports[playerId])
        if (report.key.empty() && of(report))
        {
            report.key = RandomId();
            isNew = true;
        }
    if (isNew)
        Save();
}

void Referee::Update(double now)
{
    const std::scoped_lock lock(_mutex);
    const auto isOld = [now](const auto& thing) { return now - thing.time > k_forgotten; };
    std::erase_if(_decisions, [&](const auto& entry) { return isOld(entry.second); });
    std::erase_if(_lastFights, [now](const auto& entry) { return now - entry.second > k_shortestBattle; });
    std::size_t count = 0;
    for (auto& [playerId, reports] : _reports)
        count += std::erase_if(reports, isOld);
    std::erase_if(_reports, [](const auto& entry) { return entry.second.empty(); });
    if (count > 0) // also from the file: accounts don't know for ever what was booked already
        Save();
}

void Referee::Load(double now)
{
    if (!std::filesystem::exists(_path))
        return;
    for (const auto& [playerId, key, parameter] : Platform::ReadJsonFile<std::vector<KeptReport>>(_path))
    {
        _book(playerId, {k_function, parameter});
        _reports[playerId].push_back({.key = key, .parameter = parameter, .time = now});
    }
}

void Referee::Save() const
{
    auto kept = nlohmann::json::array();
    for (const auto& [playerId, reports] : _reports)
        for (const Report& report : reports)
            if (!report.parameter.empty())
                kept.push_back({playerId, report.key, report.parameter});
    try
    {
        Platform::WriteFile(_path, kept.dump());
    }
    catch (const std::exception& failure) // the results are booked all the same
    {
        Platform::Log::Error("Battles are kept in memory alone: " + std::string(failure.what()));
    }
}

} // namespace ZUB
