#pragma once

#include "framework/messaging/SettingsTypes.h"
#include "propagator/ModelBase.h"
#include "propagator/SharedValue.h"

namespace Platform
{
class IPreferences;
}

namespace ZUB
{

class IMessageBusSubscriber;

class IBattleHUDConfig
{
public:
    virtual ~IBattleHUDConfig() = default;
    virtual bool GetGuardButtonEnabled() const = 0;
};

class IObservableBattleHUDConfig
{
public:
    virtual ~IObservableBattleHUDConfig() = default;
    virtual const SharedValue<bool>& GuardButtonEnabled() const = 0;
};

// The player's settings for the battle's HUD. They are changed by messages with a BattleHUDConfigType.
class BattleHUDConfig final : public Propagator::ModelBase, public IBattleHUDConfig, public IObservableBattleHUDConfig
{
public:
    using Dependencies = Platform::Inject<
        Propagator::NodeGraph, Propagator::PriorityInterval, IMessageBusSubscriber, Platform::IPreferences>;
    BattleHUDConfig(
        Propagator::NodeGraph& nodeGraph, Propagator::PriorityInterval priorityInterval, IMessageBusSubscriber& bus,
        Platform::IPreferences& preferences);

    bool GetGuardButtonEnabled() const override { return _guardButtonEnabled.Get(); }
    void SetGuardButtonEnabled(bool isEnabled);

    const SharedValue<bool>& GuardButtonEnabled() const override { return _guardButtonEnabled.Value(); }

    // Throws std::out_of_range for an unknown type.
    void SetBattleHUDConfig(BattleHUDConfigType type, int level);

private:
    Platform::IPreferences& _preferences;
    Field<bool> _guardButtonEnabled;
};

} // namespace ZUB
