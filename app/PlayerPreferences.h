#pragma once

#include <memory>
#include <string>

namespace Platform
{
class IPreferences;
}

namespace ZUB
{

// The preferences of a player, who has a folder of their own for each server. Only those that belong to the account are
// kept there. All others are the device's, so that a changed setting holds on every server.
std::unique_ptr<Platform::IPreferences>
OpenPlayerPreferences(const std::string& deviceFolder, const std::string& playerFolder);

} // namespace ZUB
