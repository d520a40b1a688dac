#include "services/local/ChatTokens.h"

#include "services/local/Texts.h"

namespace ZUB
{

std::string ChatTokens::Give(const std::string& playerId)
{
    const std::scoped_lock lock(_mutex);
    return _tokens[playerId] = RandomId();
}

bool ChatTokens::Fits(const std::string& playerId, const std::string& token) const
{
    const std::scoped_lock lock(_mutex);
    const auto given = _tokens.find(playerId);
    return given != _tokens.end() && given->second == token;
}

} // namespace ZUB
