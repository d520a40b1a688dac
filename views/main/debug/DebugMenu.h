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

// What developers can change in a running game. Lies over the settings screen, and keeps touches from it.
class DebugMenu : public Platform::Component
{
public:
    // Options whose subject is null are left out. All must outlive the menu.
    struct Subjects
    {
        Platform::IPreferences& preferences;
        ISettingsModel& settingsModel;
        AISettings* aiSettings = nullptr;
        IDebugBattleSettingsState* battleSettings = nullptr;
        DemoConnectionSettings* demoConnection = nullptr;
        IPlayerData* playerData = nullptr; // of the demo
    };

    Platform::Ref<Platform::SceneObject> content; // a column

    // Fills it, and applies what was chosen the last time.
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

// The port that a text names, or 0.
std::uint16_t PortFrom(std::string_view text);

} // namespace ZUB
