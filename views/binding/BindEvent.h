#pragma once

#include "platform/base/TypeName.h"
#include "platform/localization/BindingVariable.h"
#include "platform/reactive/Notifier.h"
#include "platform/scene/Component.h"
#include "platform/scene/Event.h"

#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

namespace ZUB
{

class DataSource;

// Passes a variable's value to an element, now and after each change, while the element is active. If the path can't be
// resolved or the value can't be converted, that is logged and the element keeps its last value. Templates add bindings
// with the functions of Bind.h.
class BindEvent : public Platform::Component, private Platform::IObserver
{
public:
    Platform::Ref<DataSource> dataSource; // by default the nearest one above
    std::string path;                     // such as "player.name"

protected:
    void OnCreate() override;
    void OnEnable() override { Build(); }
    void OnDisable() override { CleanVariableTriggers(); }

    // False if the value can't be converted. An empty value sets the type's default.
    virtual bool TryBindFinalValue(const Platform::BindingValue& value) = 0;
    virtual const std::string& TypeOfValue() const = 0;

private:
    struct Trigger
    {
        std::shared_ptr<Platform::IBindingVariable> variable;
        Platform::Observation observation;
    };

    void OnNext() override;
    void Build();
    void AddVariableTrigger(const std::shared_ptr<Platform::IBindingVariable>& variable);
    void CleanVariableTriggers() { _variableTriggers.clear(); }
    void BindFinalValue(const Platform::BindingValue& value);
    void LogError(const std::string& text) const;

    std::vector<Trigger> _variableTriggers;
    bool _rebuildOnVariableChanged = true; // false if only the last variable of the path can change
};

namespace Detail
{

// Converts between numbers, booleans and strings; nullopt for all other pairs of types.
template <typename T>
std::optional<T> ConvertTo(const Platform::BindingValue&)
{
    return {};
}
template <>
std::optional<bool> ConvertTo<bool>(const Platform::BindingValue& value);
template <>
std::optional<int> ConvertTo<int>(const Platform::BindingValue& value);
template <>
std::optional<float> ConvertTo<float>(const Platform::BindingValue& value);
template <>
std::optional<std::string> ConvertTo<std::string>(const Platform::BindingValue& value);

template <typename T>
T DefaultValue()
{
    if constexpr (std::same_as<T, Platform::Color>)
        return {0, 0, 0, 0};
    else
        return {};
}

} // namespace Detail

// T is one of the kinds of value that a variable can hold.
template <typename T>
class BindEventOf : public BindEvent
{
public:
    Platform::Event<const T&> dataEvent;

protected:
    bool TryBindFinalValue(const Platform::BindingValue& value) override
    {
        if (const T* fitting = std::get_if<T>(&value))
            UpdateValue(*fitting);
        else if (std::holds_alternative<std::monostate>(value))
            UpdateValue(Detail::DefaultValue<T>());
        else if (const auto converted = Detail::ConvertTo<T>(value))
            UpdateValue(*converted);
        else
            return false;
        return true;
    }
    const std::string& TypeOfValue() const override { return Platform::TypeName<T>(); }

    virtual void UpdateValue(const T& value) { dataEvent.Raise(value); }
};

class BindBoolEvent final : public BindEventOf<bool>
{
public:
    Platform::Event<const bool&> invertedDataEvent;

protected:
    void UpdateValue(const bool& value) override
    {
        BindEventOf::UpdateValue(value);
        invertedDataEvent.Raise(!value);
    }
};
using BindColorEvent = BindEventOf<Platform::Color>;
using BindFloatEvent = BindEventOf<float>;
using BindIntEvent = BindEventOf<int>;
using BindLocalizedStringEvent = BindEventOf<std::shared_ptr<Platform::LocalizedString>>;
using BindStringEvent = BindEventOf<std::string>;

} // namespace ZUB
