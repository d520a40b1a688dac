#include "server/lobby/Referee.h"

#include "platform/base/File.h"
#include "platform/base/JsonReader.h"
#include "platform/base/Log.h"
#include "services/BackendError.h"
#include "services/local/Texts.h"
#include "simulation/BattleConstants.h"

#include <nlohmann/json.hpp>

#include <filesystem>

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
    const std::string& playerId, const ExecuteFunctionRequest& report, const std::optional<RelayedBattle>& battle,
    double now)
{
    const auto key = Platform::ReadJson<ReportKey>(report.parameter, report.functionName).text;
    const std::scoped_lock lock(_mutex);
    if (const auto last = _last.find(playerId); last != _last.end())
    {
        if (last->second.key == key)
            return {k_function, last->second.parameter}; // the answer got lost
        if (now - last->second.time < k_shortestBattle)
            Refuse("No battle is so short");
    }
    if (battle && !_decided.contains(battle->id))
        Look(playerId, *battle, now);
    Report known{.parameter = report.parameter, .isJudged = false};
    if (auto expected = _expected.extract(playerId))
        known = std::move(expected.mapped());
    known.key = key;
    known.time = now;
    _last[playerId] = known;
    if (known.isJudged)
        Save();
    return {k_function, known.parameter};
}

// Games stay connected while they show the result.
void Referee::Look(const std::string& playerId, const RelayedBattle& battle, double now)
{
    const auto verdict = _judge.Judge(battle);
    const std::size_t slot = battle.settings.playerIds[0] == playerId ? 0 : 1;
    if (verdict.endTick <= battle.seconds * BattleConstants::TicksPerSecond + k_ahead)
    {
        Decide(battle, verdict, now);
        _decided.insert(battle.id);
    }
    else if (battle.isThere[slot])
        Refuse("The battle isn't over");
}

// On the disk first: nothing is lost or booked twice, whenever the server dies.
void Referee::Decide(const RelayedBattle& battle, const BattleVerdict& verdict, double now)
{
    const auto& players = battle.settings.playerIds;
    for (std::size_t slot = 0; slot < 2; ++slot)
        _expected[players[slot]] = {.parameter = ParameterFor(verdict.outcomes[slot]), .time = now};
    Save();
    for (const auto& playerId : players)
        _book(playerId, {k_function, _expected.at(playerId).parameter});
}

void Referee::End(const RelayedBattle& battle, double now)
{
    if (!battle.isRanked || battle.seconds == 0)
        return;
    const std::scoped_lock lock(_mutex);
    if (_decided.erase(battle.id) == 0)
        Decide(battle, _judge.Judge(battle), now);
}

void Referee::Forget(const std::string& playerId)
{
    const std::scoped_lock lock(_mutex);
    if (_expected.erase(playerId) > 0)
        Save();
}

void Referee::Update(double now)
{
    const std::scoped_lock lock(_mutex);
    const auto isOlder = [now](double seconds) {
        return [=](const auto& entry) { return now - entry.second.time > seconds; };
    };
    // Both, also from the file: accounts don't know for ever what was booked already.
    if (std::erase_if(_last, isOlder(k_forgotten)) + std::erase_if(_expected, isOlder(k_reportTime)) > 0)
        Save();
}

void Referee::Load(double now)
{
    if (!std::filesystem::exists(_path))
        return;
    for (const auto& [playerId, key, parameter] : Platform::ReadJsonFile<std::vector<KeptReport>>(_path))
    {
        _book(playerId, {k_function, parameter});
        if (key.empty())
            _expected[playerId] = {.parameter = parameter, .time = now};
        else // long ago, for all that is known: who waits for the server to be back reports at once
            _last[playerId] = {.key = key, .parameter = parameter, .time = now - k_shortestBattle};
    }
}

void Referee::Save() const
{
    auto kept = nlohmann::json::array();
    for (const Reports* const reports : {&_expected, &_last})
        for (const auto& [playerId, report] : *reports)
            if (report.isJudged)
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
