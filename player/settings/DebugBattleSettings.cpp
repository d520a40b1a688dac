#include "player/settings/DebugBattleSettings.h"

#include "battle/runtime/AISettings.h"
#include "platform/base/Preferences.h"

#include <algorithm>

namespace ZUB
{
namespace
{

using Choice = DebugOptions::Choice;

struct Option
{
    const char* key;
    std::span<const Choice> choices;
};

const Option& Find(DebugOption option)
{
    static constexpr Choice k_fixedDeckOrder[] = {{0, "Disabled"}, {1, "Enabled"}};
    static constexpr Choice k_health[] = {{3000, "3000"}, {300, "300"}, {30000, "30000"}};
    static constexpr Choice k_stamina[] = {{5, "5"}, {20, "20"}};
    static constexpr Choice k_timeLimit[] = {{10800, "180"}, {1080, "18"}, {108000, "1800"}}; // ticks, shown in seconds
    // The highest GameInputActions code that the AI may choose.
    static constexpr Choice k_aiInputMax[] = {{-2, "Default"}, {6, "Normal"}, {0, "Idle"},
                                              {10, "Special"}, {22, "Super"}, {-1, "Mirror"}};
    static constexpr Choice k_aiInputFrequency[] = {
        {-1, "Default"}, {30, "Slow"}, {15, "Normal"}, {5, "Fast"}, {1, "Every Frame"}}; // ticks between inputs

    static constexpr Option k_options[] = {
        {"DebugChosenFixedDeckOrderIndex", k_fixedDeckOrder},
        {"DebugChosenHealthIndex", k_health},
        {"DebugChosenStaminaIndex", k_stamina},
        {"DebugChosenTimeLimitIndex", k_timeLimit},
        {"DebugChosenAIInputMaxIndex", k_aiInputMax},
        {"DebugChosenAIInputFrequencyIndex", k_aiInputFrequency},
    };
    return k_options[static_cast<std::size_t>(option)];
}

} // namespace

std::span<const Choice> DebugOptions::Choices(DebugOption option) { return Find(option).choices; }

DebugOptions::DebugOptions(Platform::IPreferences& preferences, IDebugBattleSettingsState* battle, AISettings* ai)
    : _preferences(preferences), _battle(battle), _ai(ai)
{
    for (std::size_t i = 0; i < _chosen.size(); i++)
    {
        const auto& option = Find(static_cast<DebugOption>(i));
        _chosen[i] = std::clamp(preferences.GetInt(option.key), 0, static_cast<int>(option.choices.size()) - 1);
    }
    Apply();
}

void DebugOptions::Choose(DebugOption option, int index)
{
    _chosen[static_cast<std::size_t>(option)] = index;
    _preferences.SetInt(Find(option).key, index);
    Apply();
}

void DebugOptions::Apply()
{
    if (_battle)
        _battle->SetBattleInitialSettings(BattleInitialSettings(
            true, Value(DebugOption::FixedDeckOrder) != 0, Value(DebugOption::InitialHealth),
            Value(DebugOption::InitialStamina), Value(DebugOption::TimeLimit)));
    if (_ai)
    {
        _ai->overrideMaxInput = Value(DebugOption::AIInputMax);
        _ai->overrideTicksPerInput = Value(DebugOption::AIInputFrequency);
    }
}

} // namespace ZUB
