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

// What the local player proves themselves with to a server. All of it is secret.
struct GameServicesCredentials
{
    std::string serverAuthCode; // Google Play

    // Game Center
    std::string publicKeyUrl;
    std::vector<std::byte> signature;
    std::vector<std::byte> salt;
    std::int64_t timestamp = 0;
};

// The account that a phone's own games have in common.
class IGameServices
{
public:
    virtual ~IGameServices() = default;

    virtual bool IsAuthenticated() const = 0;
    virtual std::string LocalPlayerId() const = 0; // empty until then

    // Tells by StatusChanged how it goes.
    virtual void Authenticate() = 0;
    virtual Platform::IStream<GameServicesEvent>& StatusChanged() = 0;

    virtual Platform::Task<GameServicesCredentials> LoadServerCredentials() = 0;
};

} // namespace ZUB
