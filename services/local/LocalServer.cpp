#include "services/local/LocalServer.h"

#include "platform/base/JsonReader.h"
#include "platform/base/Log.h"
#include "services/local/Accounts.h"
#include "services/local/DatabaseBackup.h"
#include "services/local/FunctionCall.h"
#include "services/local/PlayerRecord.h"
#include "services/local/PlayerRequests.h"
#include "services/local/Schema.h"
#include "services/local/Texts.h"

namespace ZUB
{
namespace
{

template <typename Request>
constexpr bool k_isSignIn = std::same_as<typename Request::Answer, SignInAnswer>;

template <typename Request>
std::optional<std::int64_t>
FindOrCreatePlayer(Database& database, ServerFunctions& functions, const Request& request, std::int64_t now)
{
    const Identity identity = IdentityOf(request);
    auto id = FindPlayer(database, identity);
    if constexpr (requires { request.createAccount; })
    {
        if (!id && request.createAccount)
        {
            auto player = CreatePlayer(database, RandomId().substr(0, 16), now); // short: friends may have to type it
            functions.GiveStartingItems(player);
            SavePlayer(database, player);
            Link(database, player.id, identity, false);
            id = player.id;
        }
    }
    return id;
}

// Adds the leaderboard's made-up players to the database. Writes nothing if they are up to date.
void WelcomeRivals(const BackendContent& content, Database& database)
{
    Transaction transaction(database);
    for (const auto& rival : content.rivals)
        database.Run(
            "INSERT INTO players (playerId, created, displayName, avatarUrl, trophies, xp) VALUES (?1, 0, ?2, ?3, ?4, "
            "?5) "
            "ON CONFLICT (playerId) DO UPDATE SET displayName = ?2, avatarUrl = ?3, trophies = ?4, xp = ?5 "
            "WHERE displayName <> ?2 OR avatarUrl <> ?3 OR trophies <> ?4 OR xp <> ?5",
            rival.id, rival.name, rival.avatar, rival.trophies, rival.xp);
    transaction.Commit();
}

// Clamps end times to the latest possible ones, because they are too late if the clock was ahead when they were set.
PlayerRecord ClampEndTimes(const BackendContent& content, Database& database, PlayerRecord player, std::int64_t now)
{
    // Two days ahead, because the battle track can be claimed up to a day before it is full.
    const auto latestTrack = now + 2 * k_secondsPerDay;
    if (player.battleTrackFull > latestTrack)
    {
        player.battleTrackFull = latestTrack;
        SavePlayer(database, player);
    }
    Inventory inventory(database, player.id);
    for (auto& training : inventory.Trainings())
    {
        const auto type = content.trainings.find(training.itemId);
        if (type == content.trainings.end())
            inventory.RemoveTraining(training.id); // this training is no longer in the game, and would block its slot
        else if (const auto latest = now + type->second.seconds; training.completionTime > latest)
        {
            training.completionTime = latest;
            inventory.Save(training);
        }
    }
    return player;
}

} // namespace

LocalServer::LocalServer(
    const std::string& databasePath, const std::string& contentFolder, const std::string& shopKeyPath,
    std::shared_ptr<PlayerTokens> tokens)
    : _content(LoadBackendContent(contentFolder)), _database(OpenWithBackup(databasePath, k_backendSchema)),
      _functions(_content, _database), _tokens(std::move(tokens))
{
    try
    {
        if (!shopKeyPath.empty())
            _shopKey.emplace(shopKeyPath);
    }
    catch (const std::exception& failure) // not fatal, because players can play without buying
    {
        Platform::Log::Error(std::string("The shop's key can't be used: ") + failure.what());
    }
    WelcomeRivals(_content, _database);
    // Restores the numbers of the latest chat tokens, so that tokens replaced before a restart stay invalid.
    for (auto rows = _database.Query("SELECT playerId, chatToken FROM players WHERE chatToken > 0"); rows.Next();)
        _tokens->CreateChatToken(rows.Text(0), rows.Number(1));
}

std::set<std::string> LocalServer::AddedFriends(const std::string& playerId)
{
    std::set<std::string> friends;
    auto rows = _database.Query(
        "SELECT others.playerId FROM players JOIN friends ON friends.player = players.id "
        "JOIN players AS others ON others.id = friends.friend WHERE players.playerId = ?",
        playerId);
    while (rows.Next())
        friends.insert(rows.Text(0));
    return friends;
}

BackendReply LocalServer::Answer(const std::string& ticket, const BackendRequest& request, std::chrono::sys_seconds now)
{
    try
    {
        Transaction transaction(_database);
        auto reply = AnswerInTransaction(ticket, request, now.time_since_epoch().count());
        transaction.Commit();
        return reply;
    }
    catch (const BackendException& refusal)
    {
        return refusal.Error();
    }
    catch (const Platform::JsonError& error)
    {
        return BackendError(BackendErrorCode::InvalidRequest, error.what());
    }
    catch (const std::exception& error)
    {
        Platform::Log::Error(std::string("The backend failed: ") + error.what());
        const auto* failure = dynamic_cast<const DatabaseError*>(&error);
        const bool isTransient = failure && failure->IsTransient();
        return BackendError(
            isTransient ? BackendErrorCode::ServiceUnavailable : BackendErrorCode::Failed, error.what());
    }
}

BackendReply
LocalServer::AnswerInTransaction(const std::string& ticket, const BackendRequest& request, std::int64_t now)
{
    return std::visit(
        [&]<typename Request>(const Request& typed) -> BackendReply {
            if constexpr (k_isSignIn<Request>)
            {
                const auto id = FindOrCreatePlayer(_database, _functions, typed, now);
                if (!id)
                    return BackendError(BackendErrorCode::AccountNotFound, "There is no such account");
                const auto player = ClampEndTimes(_content, _database, LoadPlayer(_database, *id), now);
                SignInAnswer answer{
                    player.playerId, {player.playerId, "player"}, _tokens->TicketOf(player.playerId), {}};
                if constexpr (requires { typed.info; })
                    answer.info = DescribePlayer(_content, _database, player, typed.info);
                return answer;
            }
            else
            {
                const auto playerId = _tokens->PlayerOf(ticket);
                const auto caller = playerId ? FindByPlayerId(_database, *playerId) : std::nullopt;
                if (!caller)
                    return BackendError(BackendErrorCode::NotSignedIn, "Nobody is signed in");
                auto former = LoadPlayer(_database, *caller);
                if constexpr (std::same_as<Request, GetPlayerInfoRequest>)
                    former = ClampEndTimes(_content, _database, std::move(former), now);
                auto player = former;
                auto reply = PlayerRequests{
                    _content, _database, _functions, player, now, _shopKey ? &*_shopKey : nullptr, *_tokens}(typed);
                if (player != former)
                    SavePlayer(_database, player);
                return reply;
            }
        },
        request);
}

} // namespace ZUB
