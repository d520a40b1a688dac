#pragma once

#include "services/local/Texts.h"

#include <cstdint>
#include <map>
#include <mutex>
#include <optional>

namespace ZUB
{

// How the backend knows players again, and how they prove to the chat who they are. Tickets and tokens are signed, so
// none has to be kept: they still hold when the program starts again with the same key. For any thread.
class PlayerTokens
{
public:
    explicit PlayerTokens(std::string key = RandomId()) : _key(std::move(key)) {}

    // For the backend.
    std::string TicketOf(const std::string& playerId) const;
    std::optional<std::string> PlayerOf(const std::string& ticket) const;

    // For the chat, which each player enters once: a new token ends the one before.
    std::string Give(const std::string& playerId);
    bool Fits(const std::string& playerId, const std::string& token) const;

private:
    const std::string _key;
    mutable std::mutex _mutex;
    mutable std::map<std::string, std::int64_t> _newest; // each player's last token, by number
};

} // namespace ZUB
