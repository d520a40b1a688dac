#pragma once

#include "platform/base/Color.h"
#include "platform/localization/TimeText.h"
#include "platform/reactive/Notifier.h"

#include <memory>
#include <string>
#include <string_view>
#include <variant>

namespace Platform
{

class IBindingVariable;
class LocalizedString;

// Resolves one part of a dotted path: "player.name" asks the group "player" for "name".
class IBindingVariableGroup
{
public:
    virtual ~IBindingVariableGroup() = default;
    // Returns false and no variable if the key is unknown. Keys are case-sensitive.
    virtual bool TryGetValue(std::string_view key, std::shared_ptr<IBindingVariable>& variable) = 0;
};

// What a variable can hold. A group is valid as long as the variable that returned it.
using BindingValue = std::variant<
    std::monostate, bool, int, float, std::string, Color, TimeSpan, std::shared_ptr<LocalizedString>,
    IBindingVariableGroup*>;

// The value as text, such as "True", "1.5" or "01:30:00". Numbers and times may have a format: "D2", "0.0",
// "hh\:mm\:ss".
std::string ToText(const BindingValue& value, std::string_view format = "");

// A placeholder for a variable in a text: "{player.time:hh\:mm}".
struct Placeholder
{
    std::string_view path;
    std::string_view format;
};

// A value that texts and UI elements bind to by name.
class IBindingVariable
{
public:
    virtual ~IBindingVariable() = default;
    // The selector is the placeholder that the value is for, or null outside texts.
    virtual BindingValue GetSourceValue(const Placeholder* selector) = 0;
};

class IBindingValueChanged : public IBindingVariable
{
public:
    // Notifies when the value has changed.
    virtual Notifier& ValueChanged() = 0;
};

} // namespace Platform
