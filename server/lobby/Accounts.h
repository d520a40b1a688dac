#pragma once

#include "battle/online/GameMessages.h"
#include "services/local/LocalServer.h"

#include <mutex>

namespace ZUB
{

// The players' accounts. Thread-safe: requests are handled one at a time.
class Accounts
{
public:
    Accounts(const std::string& databasePath, const std::string& economyFolder, std::shared_ptr<PlayerTokens> tokens)
        : _tokens(std::move(tokens)), _backend(databasePath, economyFolder, "", _tokens)
    {}

    BackendReply Answer(const std::string& ticket, const BackendRequest& request);

    // Throw a BackendException for players who aren't signed in, or who can't fight.
    std::string PlayerOf(const std::string& ticket) const;
    PlayerProperties PropertiesOf(const std::string& playerId);

private:
    template <typename Request>
    typename Request::Answer Ask(const std::string& playerId, const Request& request);

    const std::shared_ptr<PlayerTokens> _tokens;
    std::mutex _mutex;
    LocalServer _backend; // no shop: players' machines sign their own receipts, which prove nothing here
};

} // namespace ZUB
