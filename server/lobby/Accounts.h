#pragma once

#include "server/lobby/Pairing.h"
#include "services/local/LocalServer.h"

#include <mutex>

namespace ZUB
{

// The players' accounts and who is signed in to them. For any thread: requests are carried out one after the other.
class Accounts
{
public:
    Accounts(const std::string& databasePath, std::shared_ptr<ChatTokens> chatTokens)
        : _backend(databasePath, "content/backend", "", std::move(chatTokens))
    {}

    // The battle content is that of the game that asks.
    BackendReply Answer(const std::string& ticket, const BackendRequest& request, const std::string& battleContent);

    // Throw a BackendException for players who aren't signed in, or who can't fight.
    std::string PlayerOf(const std::string& ticket);
    Fighter FighterOf(const std::string& playerId);

private:
    struct SignIn
    {
        std::string ticket;
        std::string battleContent;
    };

    template <typename Request>
    typename Request::Answer Ask(const std::string& ticket, const Request& request);

    std::mutex _mutex;
    LocalServer _backend;                                  // without a shop: players sign their receipts themselves
    std::unordered_map<std::string, std::string> _players; // by ticket
    std::unordered_map<std::string, SignIn> _signIns;      // each player's last
};

} // namespace ZUB
