#pragma once

#include "platform/base/Log.h"
#include "services/Analytics.h"

namespace ZUB
{

// Writes events to the log.
class LocalAnalytics final : public Analytics
{
public:
    void ReportEvent(const std::string&, const std::string& name, const std::string& json) override
    {
        Platform::Log::Info("Event " + name + " " + json);
    }
};

} // namespace ZUB
