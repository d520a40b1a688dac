#pragma once

#include <cstdint>
#include <string>

namespace Platform
{
class IPreferences;
}

namespace ZUB
{

// The demo's player id and server. Changes persist only once they are saved.
struct DemoConnectionSettings
{
    std::string playerId;
    std::string serverIP = "127.0.0.1";
    std::uint16_t port = 9000;
    bool disableReadyPlayerMe = false; // don't use the avatar service

    // Makes a player id if there is none yet, and stores it at once.
    static DemoConnectionSettings FromPreferences(Platform::IPreferences& preferences);
    void SaveToPreferences(Platform::IPreferences& preferences) const;
    void RegeneratePlayerId();
};

} // namespace ZUB
