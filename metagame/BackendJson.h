// Lenient parsing of the backend's records: fields may be null, and unknown ones are ignored.
#pragma once

#include "platform/base/JsonReader.h"

namespace ZUB
{

// Null counts as absent: the target keeps its value.
template <typename T, typename... Rule>
void ReadField(Platform::JsonReader& json, std::string_view name, T& target, const Rule&... rule)
{
    std::optional<T> value;
    json.Field(name, value, rule...);
    if (value)
        target = std::move(*value);
    json.IgnoreOtherFields();
}

template <typename T>
void ReadField(Platform::JsonReader& json, std::string_view name, std::optional<T>& target)
{
    json.Field(name, target);
    json.IgnoreOtherFields();
}

} // namespace ZUB
