#include "metagame/IZUBApi.h"

#include "platform/container/Scope.h"

#include <nlohmann/json.hpp>

namespace ZUB
{

void IZUBEventApi::WriteEvent(const std::string& eventName) { WriteEvent(eventName, EventData::object()); }

void WriteEvent(Platform::Scope& scope, const std::string& eventName, const EventData& eventData)
{
    if (const auto api = scope.TryResolve<IZUBEventApi>())
        api->WriteEvent(eventName, eventData);
}

void WriteEvent(Platform::Scope& scope, const std::string& eventName)
{
    WriteEvent(scope, eventName, EventData::object());
}

} // namespace ZUB
