#include "app/PlayerPreferences.h"

#include "platform/base/File.h"
#include "platform/base/Preferences.h"

#include <nlohmann/json.hpp>

#include <algorithm>
#include <filesystem>

namespace ZUB
{
namespace
{

using Platform::IPreferences;

bool BelongsToAccount(std::string_view key)
{
    constexpr std::string_view k_keys[] = {
        "PlayFabAuthType", "PendingTutorial", "ReplaySlot", "ReadyPlayerMeAvatarCacheVersion"};
    return std::ranges::find(k_keys, key) != std::end(k_keys);
}

class ServerPreferences final : public IPreferences
{
public:
    ServerPreferences(const std::string& devicePath, const std::string& serverPath)
        : _device(Platform::OpenPreferences(devicePath)), _account(Platform::OpenPreferences(serverPath))
    {
        std::error_code failure; // ignored, because a missing file counts as the oldest
        const auto serverTime = std::filesystem::last_write_time(serverPath, failure);
        MoveSettings(serverPath, serverTime > std::filesystem::last_write_time(devicePath, failure));
    }

    int GetInt(std::string_view key, int absent) const override { return Of(key).GetInt(key, absent); }
    std::string GetText(std::string_view key, std::string_view absent) const override
    {
        return Of(key).GetText(key, absent);
    }

    void SetInt(std::string_view key, int value) override { Of(key).SetInt(key, value); }
    void SetText(std::string_view key, std::string_view value) override { Of(key).SetText(key, value); }

    bool Has(std::string_view key) const override { return Of(key).Has(key); }
    void Delete(std::string_view key) override { Of(key).Delete(key); }

    void Save() override
    {
        _device->Save();
        _account->Save();
    }

private:
    IPreferences& Of(std::string_view key) const { return BelongsToAccount(key) ? *_account : *_device; }

    // Earlier versions kept settings in each server's file. Moves them to the device's file. If both files have a
    // setting, the device's is only replaced if the server's file is newer.
    void MoveSettings(const std::string& serverPath, bool areNewer)
    {
        nlohmann::json::object_t stored;
        try
        {
            stored = nlohmann::json::parse(Platform::ReadFile(serverPath)).get<nlohmann::json::object_t>();
        }
        catch (const std::exception&) // there is no file yet, or OpenPreferences has logged why it can't be read
        {
            return;
        }
        for (const auto& [key, value] : stored)
        {
            if (BelongsToAccount(key))
                continue;
            const bool isMoved = areNewer || !_device->Has(key);
            if (isMoved && value.is_number_integer())
                _device->SetInt(key, value.get<int>());
            else if (isMoved && value.is_string())
                _device->SetText(key, value.get<std::string>());
            _account->Delete(key);
        }
    }

    std::unique_ptr<IPreferences> _device;
    std::unique_ptr<IPreferences> _account;
};

} // namespace

std::unique_ptr<IPreferences> OpenPlayerPreferences(const std::string& deviceFolder, const std::string& playerFolder)
{
    constexpr const char* k_name = "/preferences.json";
    if (playerFolder == deviceFolder) // without a server
        return Platform::OpenPreferences(deviceFolder + k_name);
    return std::make_unique<ServerPreferences>(deviceFolder + k_name, playerFolder + k_name);
}

} // namespace ZUB
