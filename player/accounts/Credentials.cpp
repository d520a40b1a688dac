#include "player/accounts/Credentials.h"

#include "platform/base/Base64.h"
#include "services/GameServices.h"

namespace ZUB
{
static std::string ToBase64(const std::vector<std::byte>& bytes)
{
    return Platform::EncodeBase64({reinterpret_cast<const char*>(bytes.data()), bytes.size()});
}

GameCenterLoginResult::GameCenterLoginResult(std::string playerId, const GameServicesCredentials& credentials)
    : playerId(std::move(playerId)), signature(ToBase64(credentials.signature)), salt(ToBase64(credentials.salt)),
      publicKeyUrl(credentials.publicKeyUrl), timestamp(credentials.timestamp)
{}

} // namespace ZUB
