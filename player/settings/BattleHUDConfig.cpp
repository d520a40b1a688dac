#include "player/settings/BattleHUDConfig.h"

#include "framework/messaging/IMessageBusSubscriber.h"
#include "framework/messaging/SettingsMessages.h"
#include "platform/base/Preferences.h"

#include <stdexcept>
#include <string>

namespace ZUB
{
namespace
{

constexpr const char* k_guardButtonEnabledKey = "GuardButtonEnabled";

}

BattleHUDConfig::BattleHUDConfig(
    Propagator::NodeGraph& nodeGraph, Propagator::PriorityInterval priorityInterval, IMessageBusSubscriber& bus,
    Platform::IPreferences& preferences)
    : ModelBase(nodeGraph, priorityInterval), _preferences(preferences),
      _guardButtonEnabled(*this, preferences.GetInt(k_guardButtonEnabledKey, 1) != 0)
{
    DisposableObjects().Add(bus.Subscribe<DecreaseBattleHUDConfigMessage>(
        [this](const auto& message) { SetBattleHUDConfig(message.battleHUDConfigType, 0); }));
    DisposableObjects().Add(bus.Subscribe<IncreaseBattleHUDConfigMessage>(
        [this](const auto& message) { SetBattleHUDConfig(message.battleHUDConfigType, 1); }));
    DisposableObjects().Add(bus.Subscribe<SetBattleHUDConfigMessage>(
        [this](const auto& message) { SetBattleHUDConfig(message.battleHUDConfigType, message.battleHUDLevel); }));
}

void BattleHUDConfig::SetGuardButtonEnabled(bool isEnabled)
{
    _guardButtonEnabled.Set(isEnabled);
    if (isEnabled)
        _preferences.Delete(k_guardButtonEnabledKey);
    else
        _preferences.SetInt(k_guardButtonEnabledKey, 0);
    _preferences.Save();
}

void BattleHUDConfig::SetBattleHUDConfig(BattleHUDConfigType type, int level)
{
    if (type != BattleHUDConfigType::GuardButtonEnabled)
        throw std::out_of_range("battleHUDConfigType: " + std::to_string(static_cast<int>(type)));
    SetGuardButtonEnabled(level != 0);
}

} // namespace ZUB
