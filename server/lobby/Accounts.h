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

    // Throws a BackendException if the ticket is invalid.
    std::string PlayerOf(const std::string& ticket) const;
    // Throws a BackendException if the player's loadout is incomplete.
    PlayerProperties PropertiesOf(const std::string& playerId);

    // The ids of the friends whom the player has added, without those who only added the player.
    std::set<std::string> AddedFriends(const std::string& playerId);
    // Adds each player to the other's friends.
    void Befriend(const std::string& playerId, const std::string& otherId);

private:
    template <typename Request>
    typename Request::Answer Ask(const std::string& playerId, const Request& request);

    const std::shared_ptr<PlayerTokens> _tokens;
    std::mutex _mutex;
    LocalServer _backend; // without a shop key, because receipts are signed on players' devices and prove nothing here
};

} // namespace ZUB
