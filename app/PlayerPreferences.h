#pragma once

#include <memory>
#include <string>

namespace Platform
{
class IPreferences;
}

namespace ZUB
{

// Opens a player's preferences. Those that belong to the player's account are kept in playerFolder, which is different
// for each server. All others are kept in deviceFolder, so that a changed setting holds on every server.
std::unique_ptr<Platform::IPreferences>
OpenPlayerPreferences(const std::string& deviceFolder, const std::string& playerFolder);

} // namespace ZUB
