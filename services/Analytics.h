#pragma once

#include <nlohmann/json_fwd.hpp>

#include <string>

namespace ZUB
{

// Third-party analytics, in addition to the backend's events. By default, all events are discarded.
class Analytics
{
public:
    virtual ~Analytics() = default;

    struct State
    {
        std::string problem; // why analytics can't run on this device; empty if they can
        std::string appName = "ZUB";
        std::string projectId = "local";
    };
    virtual State CheckDependencies() { return {}; }

    // Sends an event to the service that needs the player's id. `json` is an object with the event's fields.
    virtual void ReportEvent(const std::string& /*playerId*/, const std::string& /*name*/, const std::string& /*json*/)
    {}
    // Sends an event to the service that needs typed parameters: numbers, strings, objects and lists of objects.
    virtual void LogEvent(const std::string& /*name*/, const nlohmann::ordered_json& /*parameters*/) {}
};

} // namespace ZUB
