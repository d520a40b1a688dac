#pragma once

#include <nlohmann/json_fwd.hpp>

#include <string>

namespace ZUB
{

// The analytics services beside the backend. On this machine there are none: nobody listens.
class Analytics
{
public:
    virtual ~Analytics() = default;

    // For the one that knows its players, and takes an event's fields as a JSON object.
    virtual void ReportEvent(const std::string& /*playerId*/, const std::string& /*name*/, const std::string& /*json*/)
    {}
    // For the one with typed parameters: whole numbers, decimals, texts, objects and lists of objects.
    virtual void LogEvent(const std::string& /*name*/, const nlohmann::ordered_json& /*parameters*/) {}
};

} // namespace ZUB
