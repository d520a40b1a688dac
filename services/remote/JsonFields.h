// Reads and writes records as JSON, with a single list of their fields:
//
//     void Fields(auto& json, Friend& other)
//     {
//         json("playerId", other.playerId);
//     }
#pragma once

#include "platform/base/JsonReader.h"

#include <nlohmann/json.hpp>

#include <chrono>
#include <functional>

namespace ZUB
{

using CurrencyAmounts = std::vector<std::pair<std::string, std::int32_t>>;

class JsonFieldReader
{
public:
    explicit JsonFieldReader(Platform::JsonReader& json) : _json(json) {}

    template <typename T>
    void operator()(const char* name, T& target)
    {
        _json.Field(name, target);
    }
    void operator()(const char* name, std::chrono::sys_seconds& time)
    {
        std::int64_t seconds = 0;
        _json.Field(name, seconds, Platform::Between{std::int64_t{0}, std::int64_t{1} << 40});
        time = std::chrono::sys_seconds(std::chrono::seconds(seconds));
    }
    void operator()(const char* name, CurrencyAmounts& amounts)
    {
        _json.Field(name, amounts, [](Platform::JsonReader& json, CurrencyAmounts::value_type& amount) {
            json.Tuple(amount.first, amount.second);
        });
    }
    void Secret(const char* name, std::string& secret) { _json.Field(name, secret); }

private:
    Platform::JsonReader& _json;
};

template <typename Record>
    requires requires(JsonFieldReader& fields, Record& record) { Fields(fields, record); }
void Read(Platform::JsonReader& json, Record& record)
{
    JsonFieldReader fields(json);
    Fields(fields, record);
    json.IgnoreOtherFields(); // a newer client or server may send more
}

class JsonFieldWriter
{
public:
    using Exchange = std::function<std::string(const std::string&)>;

    JsonFieldWriter() = default;
    // `exchange` replaces each secret, and must outlive this writer.
    explicit JsonFieldWriter(const Exchange* exchange) : _exchange(exchange) {}

    template <typename T>
    void operator()(const char* name, T& value)
    {
        _json[name] = ToJson(value);
    }
    void Secret(const char* name, const std::string& secret)
    {
        _json[name] = _exchange && !secret.empty() ? (*_exchange)(secret) : secret;
    }

    // Replaces invalid UTF-8, which players' texts may contain.
    std::string Text() const { return _json.dump(-1, ' ', false, Json::error_handler_t::replace); }

private:
    using Json = nlohmann::ordered_json;

    template <typename T>
    Json ToJson(T& value)
    {
        if constexpr (std::is_constructible_v<Json, T&>)
            return value;
        else
        {
            JsonFieldWriter fields(_exchange);
            Fields(fields, value);
            return std::move(fields._json);
        }
    }
    template <typename T>
    Json ToJson(std::optional<T>& value)
    {
        return value ? ToJson(*value) : Json();
    }
    template <typename T>
    Json ToJson(std::vector<T>& list)
    {
        Json json = Json::array();
        for (auto& element : list)
            json.push_back(ToJson(element));
        return json;
    }
    Json ToJson(CurrencyAmounts& amounts) { return amounts; }
    Json ToJson(std::chrono::sys_seconds& time) { return time.time_since_epoch().count(); }

    const Exchange* _exchange = nullptr;
    Json _json = Json::object();
};

template <typename Record>
std::string WriteRecord(Record record)
{
    JsonFieldWriter fields;
    Fields(fields, record);
    return fields.Text();
}

} // namespace ZUB
