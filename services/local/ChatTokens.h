#pragma once

#include <map>
#include <mutex>
#include <string>

namespace ZUB
{

// What the backend gives players for the chat, and the chat asks of them. For any thread.
class ChatTokens
{
public:
    std::string Give(const std::string& playerId);
    bool Fits(const std::string& playerId, const std::string& token) const;

private:
    mutable std::mutex _mutex;
    std::map<std::string, std::string> _tokens; // each player's last
};

} // namespace ZUB
