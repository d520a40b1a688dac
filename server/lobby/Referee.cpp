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

// In ticks.
constexpr int k_ahead = BattleConstants::TicksPerSecond; // how far a client's clock may be ahead of the relay's
constexpr int k_together = BattleConstants::TicksPerSecond;
constexpr int k_maxBehind = 10 * BattleConstants::TicksPerSecond; // the relay disconnects players beyond this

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

// An entry in the referee's file.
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

std::string ParameterFor(const BattleOutcome& outcome)
{
    constexpr const char* k_names[] = {"Victory", "Defeat", "Draw"};
    // A new key, because the one from the client's report may have been used before: then nothing would be recorded.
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
    News& news = _news[playerId];
    if (news.key != key && !news.IsReportDue())
    {
        if (now - news.time < k_shortestBattle)
            Refuse("No battle is so short");
        for (const RelayedBattle& battle : battles)
            if (!_decided.contains(battle.id))
                if (const auto verdict = _judge.Judge(battle);
                    verdict.endTick <= battle.seconds * BattleConstants::TicksPerSecond + k_ahead)
                    Decide(battle, verdict, now);
        if (!news.IsReportDue()) // no battle was found, so it was against the AI
            news.result.clear();
        news.time = now;
    }
    news.key = key;
    return news.result.empty() ? report : ExecuteFunctionRequest{k_function, news.result};
}

// Crash-safe: no result is lost or recorded twice. Players who left get their results first, because their clients
// won't report the battle. The others' results are written to the file before they are recorded. After a restart, they
// are recorded again under the same idempotency key, so they don't count twice.
void Referee::Decide(const RelayedBattle& battle, const BattleVerdict& verdict, double now)
{
    _decided[battle.id] = now;
    if (HaveLostTheServer(battle, verdict.endTick))
        return;
    std::vector<std::string> reporters;
    for (std::size_t slot = 0; slot < 2; ++slot)
    {
        const std::string& player = battle.settings.playerIds[slot];
        const std::string result = ParameterFor(verdict.outcomes[slot]);
        const double lastSeen =
            now - battle.seconds + static_cast<double>(battle.knownTicks[slot]) / BattleConstants::TicksPerSecond;
        const auto load = _loads.find(player);
        // If the client has loaded the player's data since, it won't report the battle.
        const bool isBack = load != _loads.end() && load->second > lastSeen;
        if (HasStayed(battle, slot, verdict.endTick) && !isBack)
            _news[reporters.emplace_back(player)] = {.result = result, .time = now};
        else
            _book(player, {k_function, result});
    }
    Save();
    for (const std::string& player : reporters)
        _book(player, {k_function, _news[player].result});
}

void Referee::End(const RelayedBattle& battle, double now)
{
    const std::scoped_lock lock(_mutex);
    if (battle.isRanked && battle.seconds > 0 && !_decided.contains(battle.id))
        Decide(battle, _judge.Judge(battle), now);
}

void Referee::Forget(const std::string& playerId, double now)
{
    const std::scoped_lock lock(_mutex);
    _loads[playerId] = now;
    const auto news = _news.find(playerId);
    if (news == _news.end())
        return;
    news->second.key.clear();
    if (!std::exchange(news->second.result, {}).empty())
        Save();
}

void Referee::Update(double now)
{
    const std::scoped_lock lock(_mutex);
    const auto isForgotten = [now](const auto& entry) { return now - entry.second > k_forgotten; };
    std::erase_if(_decided, isForgotten);
    std::erase_if(_loads, isForgotten);
    if (std::erase_if(_news, [now](const auto& entry) { return now - entry.second.time > k_forgotten; }) > 0)
        Save(); // or a restart would record old results again, whose idempotency keys have expired
}

void Referee::Load(double now)
{
    if (!std::filesystem::exists(_path))
        return;
    for (const auto& [playerId, result] : Platform::ReadJsonFile<std::vector<KeptResult>>(_path))
    {
        _book(playerId, {k_function, result});
        _news[playerId] = {.result = result, .time = now - k_shortestBattle};
    }
}

void Referee::Save() const
{
    auto kept = nlohmann::json::array();
    for (const auto& [playerId, news] : _news)
        if (!news.result.empty())
            kept.push_back({playerId, news.result});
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
