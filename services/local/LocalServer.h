#pragma once

#include "services/Backend.h"
#include "services/local/BackendContent.h"
#include "services/local/Database.h"
#include "services/local/PlayerTokens.h"
#include "services/local/ServerFunctions.h"
#include "services/local/ShopKey.h"

#include <set>

namespace ZUB
{

// Answers backend requests from a database, one at a time. LocalBackend runs this on a thread.
class LocalServer
{
public:
    // Throws a DatabaseError for an unusable database file, and a Platform::JsonError for faulty content.
    // Without the shop's key nothing can be bought for real money.
    LocalServer(
        const std::string& databasePath, const std::string& contentFolder, const std::string& shopKeyPath = "",
        std::shared_ptr<PlayerTokens> tokens = std::make_shared<PlayerTokens>());

    // Each request is one transaction: it is on the disk before it is answered, and changes nothing if it fails.
    BackendReply Answer(const std::string& ticket, const BackendRequest& request, std::chrono::sys_seconds now);

    // The ids of the friends whom the player has added, without those who only added the player.
    std::set<std::string> AddedFriends(const std::string& playerId);

private:
    BackendReply AnswerInTransaction(const std::string& ticket, const BackendRequest& request, std::int64_t now);

    BackendContent _content;
    Database _database;
    ServerFunctions _functions;
    std::optional<ShopKey> _shopKey;
    std::shared_ptr<PlayerTokens> _tokens;
};

} // namespace ZUB
