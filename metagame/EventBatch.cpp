#include "metagame/EventBatch.h"

#include "platform/base/Log.h"
#include "services/Analytics.h"
#include "services/BackendClient.h"

#include <nlohmann/json.hpp>

namespace ZUB
{
namespace
{

using Json = nlohmann::ordered_json;

// Replaces invalid UTF-8, which players' names may contain, so that no event fails because of it.
std::string ToText(const Json& json) { return json.dump(-1, ' ', false, Json::error_handler_t::replace); }

bool IsListOfObjects(const Json& value)
{
    return value.is_array() && std::ranges::all_of(value, [](const Json& element) { return element.is_object(); });
}

// Converts fields to the types that analytics parameters support; all others become text.
Json ToParameters(const Json& fields)
{
    auto parameters = Json::object();
    for (const auto& [name, value] : fields.items())
    {
        if (value.is_boolean())
            parameters[name] = value.get<bool>() ? "True" : "False";
        else if (value.is_number() || value.is_string() || value.is_object() || IsListOfObjects(value))
            parameters[name] = value;
        else
            parameters[name] = ToText(value);
    }
    return parameters;
}

} // namespace

void EventBatch::Write(const std::string& name, const Json& fields)
{
    if (_isDisabled || !_backend.IsSignedIn())
        return;
    if (_events.size() == k_maxEventsPerBatch)
    {
        Platform::Log::Error("Too many events in the queue, might be a bug. Will disable events from now on.");
        _isDisabled = true;
        return;
    }
    const auto payload = fields.is_null() ? "{}" : ToText(fields); // callers pass {}, which becomes null
    _events.push_back({"custom", name, payload});
    _analytics.ReportEvent(_backend.PlayerId(), name, payload);
    _analytics.LogEvent(name, ToParameters(fields));
}

void EventBatch::Send()
{
    if (!_isDisabled && _backend.IsSignedIn() && !_events.empty())
        (void)_backend.Call(WriteEventsRequest{std::exchange(_events, {})});
}

} // namespace ZUB
