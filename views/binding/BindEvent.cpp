#include "views/binding/BindEvent.h"

#include "platform/base/Log.h"
#include "platform/base/Text.h"
#include "platform/base/Trimmed.h"
#include "views/binding/DataSource.h"

#include <charconv>
#include <cmath>

namespace ZUB
{
namespace
{

// Describes a value for the log.
std::string Describe(const Platform::BindingValue& value)
{
    if (const auto* group = std::get_if<Platform::IBindingVariableGroup*>(&value))
        return *group ? Platform::TypeNameOf(**group) : "";
    return Platform::ToText(value);
}

bool EqualsIgnoringCase(std::string_view text, std::string_view lowerCase)
{
    return std::equal(text.begin(), text.end(), lowerCase.begin(), lowerCase.end(), [](char a, char b) {
        return (a >= 'A' && a <= 'Z' ? a - 'A' + 'a' : a) == b;
    });
}

} // namespace

namespace Detail
{

template <>
std::optional<bool> ConvertTo<bool>(const Platform::BindingValue& value)
{
    if (const auto* whole = std::get_if<int>(&value))
        return *whole != 0;
    if (const auto* number = std::get_if<float>(&value))
        return *number != 0;
    if (const auto* text = std::get_if<std::string>(&value))
    {
        if (EqualsIgnoringCase(Platform::Trimmed(*text), "true"))
            return true;
        if (EqualsIgnoringCase(Platform::Trimmed(*text), "false"))
            return false;
    }
    return {};
}

template <>
std::optional<int> ConvertTo<int>(const Platform::BindingValue& value)
{
    if (const auto* flag = std::get_if<bool>(&value))
        return *flag ? 1 : 0;
    if (const auto* text = std::get_if<std::string>(&value))
        return Platform::ParseInt(Platform::Trimmed(*text));
    if (const auto* number = std::get_if<float>(&value))
    {
        const double rounded = std::nearbyint(static_cast<double>(*number)); // rounds half to even
        if (rounded >= std::numeric_limits<int>::min() && rounded <= std::numeric_limits<int>::max())
            return static_cast<int>(rounded);
    }
    return {};
}

template <>
std::optional<float> ConvertTo<float>(const Platform::BindingValue& value)
{
    if (const auto* flag = std::get_if<bool>(&value))
        return *flag ? 1.0F : 0.0F;
    if (const auto* whole = std::get_if<int>(&value))
        return static_cast<float>(*whole);
    if (const auto* text = std::get_if<std::string>(&value))
    {
        const std::string_view digits = Platform::Trimmed(*text);
        const char* end = digits.data() + digits.size();
        float number = 0;
        const auto [stop, error] = std::from_chars(digits.data(), end, number);
        if (error == std::errc() && stop == end)
            return number;
    }
    return {};
}

template <>
std::optional<std::string> ConvertTo<std::string>(const Platform::BindingValue& value)
{
    return Describe(value);
}

} // namespace Detail

void BindEvent::OnCreate()
{
    if (!dataSource)
        dataSource = Object().FindAbove<DataSource>();
}

void BindEvent::Build()
{
    DataSource* source = dataSource.Get();
    if (!source)
        return LogError("DataSource is not set");
    if (path.empty())
        return LogError("Path is not set");

    _rebuildOnVariableChanged = false;
    Platform::BindingValue value = source;
    std::shared_ptr<Platform::IBindingVariable> variable; // kept alive, because the value may point into it
    int index = 0;
    for (std::size_t first = 0; first <= path.size(); ++index)
    {
        const std::size_t end = std::min(path.find('.', first), path.size());
        const std::string key = path.substr(first, end - first);
        first = end + 1;
        try
        {
            auto* const* group = std::get_if<Platform::IBindingVariableGroup*>(&value);
            std::shared_ptr<Platform::IBindingVariable> next;
            if (!group || !*group || !(*group)->TryGetValue(key, next))
                return LogError(
                    Platform::Format("Path index {0} key {1} not found in {2}", index, key, Describe(value)));
            if (dynamic_cast<Platform::IBindingValueChanged*>(next.get()))
            {
                AddVariableTrigger(next);
                _rebuildOnVariableChanged |= first <= path.size();
            }
            value = next->GetSourceValue(nullptr);
            variable = std::move(next);
        }
        catch (const std::exception& error)
        {
            return LogError(Platform::Format("Path index {0} key {1} error {2}", index, key, error.what()));
        }
    }
    BindFinalValue(value);
}

void BindEvent::AddVariableTrigger(const std::shared_ptr<Platform::IBindingVariable>& variable)
{
    for (const Trigger& trigger : _variableTriggers)
        if (trigger.variable == variable)
            return;
    auto& changing = dynamic_cast<Platform::IBindingValueChanged&>(*variable);
    _variableTriggers.push_back({variable, Platform::Observation(changing.ValueChanged(), *this)});
}

void BindEvent::OnNext()
{
    if (_rebuildOnVariableChanged)
    {
        CleanVariableTriggers();
        Build();
    }
    else // the last variable of the path has changed
        BindFinalValue(_variableTriggers.back().variable->GetSourceValue(nullptr));
}

void BindEvent::BindFinalValue(const Platform::BindingValue& value)
{
    if (!TryBindFinalValue(value))
        LogError(Platform::Format("Final value {0} is not convertible to {1}", Describe(value), TypeOfValue()));
}

void BindEvent::LogError(const std::string& text) const
{
    Platform::Log::Error(Platform::Format("{0} ({1} of {2})", text, path, Object().Name()));
}

} // namespace ZUB
