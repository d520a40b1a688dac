#include "services/local/PlayerTokens.h"

#include <openssl/crypto.h>

namespace ZUB
{
namespace
{

constexpr char k_separator = '.';

std::string Sign(const std::string& key, const std::string& text) { return text + k_separator + HmacSha256(key, text); }

// The signed text; nothing if the signature is wrong.
std::optional<std::string> ReadSigned(const std::string& key, const std::string& text)
{
    const auto end = text.rfind(k_separator);
    if (end == std::string::npos)
        return std::nullopt;
    std::string content = text.substr(0, end);
    const std::string sound = Sign(key, content);
    const bool isSound = sound.size() == text.size() && CRYPTO_memcmp(sound.data(), text.data(), text.size()) == 0;
    return isSound ? std::optional(std::move(content)) : std::nullopt;
}

std::string ChatKey(const std::string& key, const std::string& playerId) { return key + "chat" + playerId; }

} // namespace

std::string PlayerTokens::TicketOf(const std::string& playerId) const { return Sign(_key, playerId); }

std::optional<std::string> PlayerTokens::PlayerOf(const std::string& ticket) const { return ReadSigned(_key, ticket); }

std::string PlayerTokens::CreateChatToken(const std::string& playerId, std::int64_t number)
{
    const std::scoped_lock lock(_mutex);
    _newest[playerId] = number;
    return Sign(ChatKey(_key, playerId), std::to_string(number));
}

bool PlayerTokens::IsValid(const std::string& playerId, const std::string& token) const
{
    const auto content = ReadSigned(ChatKey(_key, playerId), token);
    if (!content)
        return false;
    const std::scoped_lock lock(_mutex);
    const auto newest = _newest.find(playerId);
    return newest == _newest.end() || std::stoll(*content) >= newest->second;
}

} // namespace ZUB
