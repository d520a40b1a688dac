#pragma once

#include "platform/localization/BindingVariable.h"
#include "platform/scene/Component.h"

#include <memory>
#include <string>
#include <utility>

namespace ZUB
{

// A variable named "value", which a control writes and bindings read: the text that is being typed, for example.
template <typename T>
class VariableBehaviour : public Platform::Component, public Platform::IBindingVariableGroup
{
public:
    void SetValue(T value) { _variable->SetValue(std::move(value)); }

    bool TryGetValue(std::string_view key, std::shared_ptr<Platform::IBindingVariable>& variable) override
    {
        variable = key == "value" ? _variable : nullptr;
        return variable != nullptr;
    }

private:
    class InnerVariable final : public Platform::IBindingValueChanged
    {
    public:
        void SetValue(T value)
        {
            if (_value == value)
                return;
            _value = std::move(value);
            _valueChanged.Notify();
        }
        Platform::BindingValue GetSourceValue(const Platform::Placeholder*) override { return _value; }
        Platform::Notifier& ValueChanged() override { return _valueChanged; }

    private:
        T _value{};
        Platform::Notifier _valueChanged;
    };

    std::shared_ptr<InnerVariable> _variable = std::make_shared<InnerVariable>();
};

using StringVariableBehaviour = VariableBehaviour<std::string>;

} // namespace ZUB
