#pragma once

#include "platform/async/Task.h"
#include "platform/reactive/Stream.h"

#include <cstddef>
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace ZUB
{

enum class GameServicesStatus
{
    NotAvailable,
    Authenticating,
    Authenticated,
};

struct GameServicesEvent
{
    GameServicesStatus status = GameServicesStatus::NotAvailable;
    std::string localPlayerId;
    std::optional<std::string> error;
};

// Credentials that authenticate the local player with a server. All of them are secret.
struct GameServicesCredentials
{
    std::string serverAuthCode; // Google Play

    // Game Center
    std::string publicKeyUrl;
    std::vector<std::byte> signature;
    std::vector<std::byte> salt;
    std::int64_t timestamp = 0;
};

// The phone platform's account for games: Google Play Games or Game Center.
class IGameServices
{
public:
    virtual ~IGameServices() = default;

    virtual bool IsAuthenticated() const = 0;
    virtual std::string LocalPlayerId() const = 0; // empty until authenticated

    // Reports its progress through StatusChanged.
    virtual void Authenticate() = 0;
    virtual Platform::IStream<GameServicesEvent>& StatusChanged() = 0;

    virtual Platform::Task<GameServicesCredentials> LoadServerCredentials() = 0;
};

} // namespace ZUB
