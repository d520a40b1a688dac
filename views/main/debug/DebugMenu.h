#pragma once

#include "platform/scene/Template.h"
#include "player/settings/DebugBattleSettings.h"

#include <memory>
#include <string_view>

namespace ZUB
{

class IPlayerData;
class ISettingsModel;
struct DemoConnectionSettings;

// Options that developers can change while the app is running. Covers the settings screen and blocks touches on it.
class DebugMenu : public Platform::Component
{
public:
    // The objects that the options change. Options whose object is null are left out. All objects must outlive the
    // menu.
    struct Subjects
    {
        Platform::IPreferences& preferences;
        ISettingsModel& settingsModel;
        AISettings* aiSettings = nullptr;
        IDebugBattleSettingsState* battleSettings = nullptr;
        DemoConnectionSettings* demoConnection = nullptr;
        IPlayerData* playerData = nullptr; // needed for the demo's options only
    };

    Platform::Ref<Platform::SceneObject> content; // the column of options

    // Adds the options, and applies the values that were chosen the last time.
    void Initialize(const Subjects& subjects);
    void ShowDebugMenu() { Object().SetActive(true); }
    void CloseDebugMenu() { Object().SetActive(false); }

private:
    void AddOption(std::string_view label, DebugOption option, int columns);
    void AddDemoConnection(const Subjects& subjects);

    std::shared_ptr<DebugOptions> _options;
};

DebugMenu& BuildDebugMenu(Platform::SceneObject& root);
inline constexpr Platform::Template<DebugMenu> k_debugMenu{"Debug menu", BuildDebugMenu};

// Parses a port number; 0 if the text isn't valid.
std::uint16_t PortFrom(std::string_view text);

} // namespace ZUB
