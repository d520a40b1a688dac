#include "app/accounts/Credentials.h"

#include "services/GameServices.h"

#include <span>
#include <string_view>

namespace ZUB
{
namespace
{

std::string ToBase64(std::span<const std::byte> bytes)
{
    static constexpr std::string_view k_digits = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
    std::string text;
    for (std::size_t i = 0; i < bytes.size(); i += 3)
    {
        const auto group = bytes.subspan(i, std::min<std::size_t>(3, bytes.size() - i));
        unsigned bits = 0;
        for (std::size_t j = 0; j < 3; j++)
            bits = bits << 8 | (j < group.size() ? std::to_integer<unsigned>(group[j]) : 0);
        for (std::size_t j = 0; j < 4; j++)
            text += j <= group.size() ? k_digits[bits >> (18 - 6 * j) & 63] : '=';
    }
    return text;
}

} // namespace

GameCenterLoginResult::GameCenterLoginResult(std::string playerId, const GameServicesCredentials& credentials)
    : playerId(std::move(playerId)), signature(ToBase64(credentials.signature)), salt(ToBase64(credentials.salt)),
      publicKeyUrl(credentials.publicKeyUrl), timestamp(credentials.timestamp)
{}

} // namespace ZUB
