#pragma once

#include "battle/content/BattleInitialSettings.h"

#include <array>
#include <optional>
#include <span>
#include <string_view>

namespace Platform
{
class IPreferences;
}

namespace ZUB
{

class AISettings;

class IDebugBattleSettingsState
{
public:
    virtual ~IDebugBattleSettingsState() = default;
    virtual const std::optional<ZUB::BattleInitialSettings>& BattleInitialSettings() const = 0; // unset at first
    virtual void SetBattleInitialSettings(std::optional<ZUB::BattleInitialSettings> settings) = 0;
};

// The developers' settings for test battles.
class DebugBattleSettingsState final : public IDebugBattleSettingsState
{
public:
    const std::optional<ZUB::BattleInitialSettings>& BattleInitialSettings() const override { return _settings; }
    void SetBattleInitialSettings(std::optional<ZUB::BattleInitialSettings> settings) override { _settings = settings; }

private:
    std::optional<ZUB::BattleInitialSettings> _settings;
};

enum class DebugOption
{
    FixedDeckOrder,
    InitialHealth,
    InitialStamina,
    TimeLimit,
    AIInputMax,
    AIInputFrequency,
};

// The options of the debug menu and what is chosen in them, kept in the preferences.
class DebugOptions
{
public:
    struct Choice
    {
        int value;
        std::string_view label;
    };

    // Applies the stored choices. `battle` and `ai` may be null; their options then have no effect.
    DebugOptions(Platform::IPreferences& preferences, IDebugBattleSettingsState* battle, AISettings* ai);

    static std::span<const Choice> Choices(DebugOption option);
    // Indices into Choices(option).
    int Chosen(DebugOption option) const { return _chosen[static_cast<std::size_t>(option)]; }
    void Choose(DebugOption option, int index);

private:
    int Value(DebugOption option) const { return Choices(option)[static_cast<std::size_t>(Chosen(option))].value; }
    void Apply();

    Platform::IPreferences& _preferences;
    IDebugBattleSettingsState* _battle;
    AISettings* _ai;
    std::array<int, 6> _chosen{};
};

} // namespace ZUB
