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

    struct State
    {
        std::string problem; // what keeps it from running on this device, if anything
        std::string appName = "ZUB";
        std::string projectId = "local";
    };
    virtual State CheckDependencies() { return {}; }

    // For the one that knows its players, and takes an event's fields as a JSON object.
    virtual void ReportEvent(const std::string& /*playerId*/, const std::string& /*name*/, const std::string& /*json*/)
    {}
    // For the one with typed parameters: whole numbers, decimals, texts, objects and lists of objects.
    virtual void LogEvent(const std::string& /*name*/, const nlohmann::ordered_json& /*parameters*/) {}
};

} // namespace ZUB
