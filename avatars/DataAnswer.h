#pragma once

#include "platform/base/JsonReader.h"

#include <string>

namespace ZUB
{

// The avatar service wraps its answers in "data".
template <typename T>
struct DataAnswer
{
    T data;
};
template <typename T>
void Read(Platform::JsonReader& json, DataAnswer<T>& answer)
{
    json.IgnoreOtherFields();
    json.Required("data", answer.data);
}

template <typename T>
T ReadData(const std::string& text, const std::string& address)
{
    return Platform::ReadJson<DataAnswer<T>>(text, address).data;
}

} // namespace ZUB
