#pragma once

#include "services/local/Texts.h"

#include <cstdint>
#include <map>
#include <mutex>
#include <optional>

namespace ZUB
{

// Tickets authenticate players with the backend, and tokens with the chat. Both are signed instead of stored, so they
// stay valid when the program restarts with the same key. Thread-safe.
class PlayerTokens
{
public:
    explicit PlayerTokens(std::string key = RandomId()) : _key(std::move(key)) {}

    // For the backend.
    std::string TicketOf(const std::string& playerId) const;
    std::optional<std::string> PlayerOf(const std::string& ticket) const;

    // For the chat: a new token invalidates the player's tokens with lower numbers.
    std::string CreateChatToken(const std::string& playerId, std::int64_t number);
    bool IsValid(const std::string& playerId, const std::string& token) const;

private:
    const std::string _key;
    mutable std::mutex _mutex;
    std::map<std::string, std::int64_t> _newest; // the number of each player's latest token
};

} // namespace ZUB
