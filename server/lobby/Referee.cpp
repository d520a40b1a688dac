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
constexpr double k_shortestBattle = 10;   // minimum time from any report to that of a battle against the AI
constexpr double k_forgotten = 60.0 * 60; // how long results and players are remembered

// In ticks.
constexpr int k_ahead = BattleConstants::TicksPerSecond;    // how far a client's clock may be ahead of the relay's
constexpr int k_together = BattleConstants::TicksPerSecond; // connections lost within this time count as lost together
constexpr int k_maxBehind = 10 * BattleConstants::TicksPerSecond; // the relay disconnects players further behind

constexpr std::size_t k_longestKey = 100;
constexpr std::size_t k_maxReports = 10; // per player

struct ReportKey
{
    std::string text;
};
void Read(Platform::JsonReader& json, ReportKey& key)
{
    json.Field("IdempotencyKey", key.text);
    json.IgnoreOtherFields();
}

// What a report says about the battle.
struct Claim
{
    std::string result;
    int tokens = 0;
    int opponentTrophies = 0;

    bool operator==(const Claim&) const = default;
};
void Read(Platform::JsonReader& json, Claim& claim)
{
    json.Field("ResultType", claim.result);
    json.Field("DailyTrainingProgress", claim.tokens);
    json.Field("OpponentTrophies", claim.opponentTrophies);
    json.IgnoreOtherFields();
}

// An entry in the file at `_path`.
struct KeptResult
{
    std::string playerId;
    std::string result;
};
void Read(Platform::JsonReader& json, KeptResult& kept) { json.Tuple(kept.playerId, kept.result); }

constexpr const char* k_function = "BattleFinished";

[[noreturn]] void Refuse(const char* text) { throw BackendException({BackendErrorCode::Refused, text}); }

// Whether the player's client has received the battle's end, or was still connected and will receive it.
bool HasStayed(const RelayedBattle& battle, std::size_t slot, int endTick)
{
    return battle.knownTicks[slot] + k_maxBehind >= endTick;
}

// Whether both players lost the connection at the same time. That is the server's fault, so the battle doesn't count.
bool HaveLostTheServer(const RelayedBattle& battle, int endTick)
{
    const auto& [first, second] = battle.knownTicks;
    return !HasStayed(battle, 0, endTick) && !HasStayed(battle, 1, endTick) && std::abs(first - second) <= k_together;
}

std::string ParameterFor(const BattleOutcome& outcome, int opponentTrophies)
{
    constexpr const char* k_names[] = {"Victory", "Defeat", "Draw"};
    // A new key, because the one from the client's report may have been used before: then nothing would be recorded.
    const nlohmann::json arguments{
        {"IdempotencyKey", RandomId()},
        {"ResultType", k_names[static_cast<int>(outcome.result)]},
        {"DailyTrainingProgress", outcome.tokens},
        {"OpponentTrophies", opponentTrophies}};
    return arguments.dump();
}

} // namespace

Referee::Referee(std::string path, Book book, double now) : _path(std::move(path)), _book(std::move(book))
{
    try
    {
        Load(now);
    }
    catch (const std::exception& damage) // not fatal, because the players' accounts aren't affected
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
    Player& player = _players[playerId];
    auto known = std::ranges::find(player.reports, key, &Report::key);
    if (known == player.reports.end())
    {
        if (!player.IsDue(report))
        {
            if (now - player.reported < k_shortestBattle)
                Refuse("No battle is so short");
            for (const RelayedBattle& battle : battles)
                if (!_decided.contains(battle.id))
                    if (const auto verdict = _judge.Judge(battle);
                        verdict.endTick <= battle.seconds * BattleConstants::TicksPerSecond + k_ahead)
                        Decide(battle, verdict, now);
        }
        // Any report that isn't about the latest ranked battle is about a battle against the AI.
        const bool isRanked = player.IsDue(report);
        player.mayReport = player.mayReport && !isRanked;
        player.reported = now;
        if (player.reports.size() == k_maxReports)
            player.reports.pop_front();
        known = player.reports.insert(player.reports.end(), {key, isRanked ? player.result : ""});
    }
    return known->result.empty() ? report : ExecuteFunctionRequest{k_function, known->result};
}

// A client that has loaded the player's data since the ranked battle may have missed the battle's end and fought the AI
// instead. So its report counts as one of the ranked battle only if it claims the recorded result.
bool Referee::Player::IsDue(const ExecuteFunctionRequest& report) const
{
    const auto claimIn = [](const std::string& parameter) { return Platform::ReadJson<Claim>(parameter, k_function); };
    return mayReport && (loaded < lastSeen || claimIn(report.parameter) == claimIn(result));
}

// Crash-safe: the results are written to the file before they are recorded. After a restart, they are recorded again
// under the same idempotency key, so none is lost and none counts twice.
void Referee::Decide(const RelayedBattle& battle, const BattleVerdict& verdict, double now)
{
    _decided[battle.id] = now;
    if (HaveLostTheServer(battle, verdict.endTick))
        return;
    std::array<std::string, 2> results;
    for (std::size_t slot = 0; slot < 2; ++slot)
    {
        Player& player = _players[battle.settings.playerIds[slot]];
        results[slot] = ParameterFor(verdict.outcomes[slot], battle.settings.players[1 - slot].trophies);
        const double lastSeen =
            now - battle.seconds + static_cast<double>(battle.knownTicks[slot]) / BattleConstants::TicksPerSecond;
        if (lastSeen < player.lastSeen)
            continue; // the player has left this battle, and the next report is about a later one
        player.result = results[slot];
        player.mayReport = HasStayed(battle, slot, verdict.endTick);
        player.lastSeen = lastSeen;
    }
    Save();
    for (std::size_t slot = 0; slot < 2; ++slot)
        _book(battle.settings.playerIds[slot], {k_function, results[slot]});
}

void Referee::End(const RelayedBattle& battle, double now)
{
    const std::scoped_lock lock(_mutex);
    if (battle.isRanked && battle.seconds > 0 && !_decided.contains(battle.id))
        Decide(battle, _judge.Judge(battle), now);
}

void Referee::NoteLoad(const std::string& playerId, double now)
{
    const std::scoped_lock lock(_mutex);
    _players[playerId].loaded = now;
}

void Referee::Update(double now)
{
    const std::scoped_lock lock(_mutex);
    std::erase_if(_decided, [now](const auto& entry) { return now - entry.second > k_forgotten; });
    bool isFileOld = false;
    for (auto& [playerId, player] : _players)
        if (!player.result.empty() && now - player.lastSeen > k_forgotten)
        {
            player.result.clear();
            player.mayReport = false;
            isFileOld = true;
        }
    std::erase_if(_players, [now](const auto& entry) {
        const Player& player = entry.second;
        return player.result.empty() && now - std::max(player.loaded, player.reported) > k_forgotten;
    });
    if (isFileOld)
        Save(); // otherwise, a restart would record old results again, whose idempotency keys have expired
}

void Referee::Load(double now)
{
    Platform::RemoveLeftovers(_path);
    if (!std::filesystem::exists(_path))
        return;
    for (const auto& [playerId, result] : Platform::ReadJsonFile<std::vector<KeptResult>>(_path))
    {
        _book(playerId, {k_function, result});
        // The file doesn't say whether the client has loaded the player's data since the battle. Assumes that it has.
        _players[playerId] = {.result = result, .mayReport = true, .lastSeen = now, .loaded = now};
    }
}

void Referee::Save() const
{
    auto kept = nlohmann::json::array();
    for (const auto& [playerId, player] : _players)
        if (!player.result.empty())
            kept.push_back({playerId, player.result});
    try
    {
        Platform::WriteFile(_path, kept.dump());
    }
    catch (const std::exception& failure) // not fatal, because the results are recorded anyway
    {
        Platform::Log::Error("Battles are kept in memory alone: " + std::string(failure.what()));
    }
}

} // namespace ZUB
