#pragma once

#include "propagator/ModelBase.h"
#include "propagator/SharedValue.h"

namespace ZUB
{

class ISettingsModel
{
public:
    virtual ~ISettingsModel() = default;
    virtual void ToggleDebugMenu() = 0;
};

class IObservableSettingsModel
{
public:
    virtual ~IObservableSettingsModel() = default;
    virtual const SharedValue<bool>& ShowDebugMenu() const = 0;
};

class SettingsModel final : public Propagator::ModelBase, public ISettingsModel, public IObservableSettingsModel
{
public:
    using ModelBase::ModelBase;

    void ToggleDebugMenu() override { _showDebugMenu.Set(!_showDebugMenu.Get()); }

    const SharedValue<bool>& ShowDebugMenu() const override { return _showDebugMenu.Value(); }

private:
    Field<bool> _showDebugMenu{*this};
};

} // namespace ZUB
