#include "player/settings/DemoConnectionSettings.h"

#include "metagame/Guid.h"
#include "platform/base/Preferences.h"

#include <utility>

namespace ZUB
{
namespace
{

constexpr const char* k_playerIdKey = "DemoPlayerId";
constexpr const char* k_serverIPKey = "DemoServerIP";
constexpr const char* k_serverPortKey = "DemoServerPort";
constexpr const char* k_disableReadyPlayerMeKey = "DemoDisableReadyPlayerMe";

} // namespace

DemoConnectionSettings DemoConnectionSettings::FromPreferences(Platform::IPreferences& preferences)
{
    DemoConnectionSettings settings;
    settings.playerId = preferences.GetText(k_playerIdKey);
    if (settings.playerId.empty())
    {
        settings.RegeneratePlayerId();
        preferences.SetText(k_playerIdKey, settings.playerId);
    }
    settings.serverIP = preferences.GetText(k_serverIPKey, settings.serverIP);
    const int port = preferences.GetInt(k_serverPortKey, settings.port);
    if (std::in_range<std::uint16_t>(port))
        settings.port = static_cast<std::uint16_t>(port);
    settings.disableReadyPlayerMe = preferences.GetInt(k_disableReadyPlayerMeKey) == 1;
    return settings;
}

void DemoConnectionSettings::SaveToPreferences(Platform::IPreferences& preferences) const
{
    preferences.SetText(k_playerIdKey, playerId);
    preferences.SetText(k_serverIPKey, serverIP);
    preferences.SetInt(k_serverPortKey, port);
    preferences.SetInt(k_disableReadyPlayerMeKey, disableReadyPlayerMe ? 1 : 0);
}

void DemoConnectionSettings::RegeneratePlayerId() { playerId = NewGuid(); }

} // namespace ZUB
