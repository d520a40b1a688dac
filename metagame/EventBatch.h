#pragma once

#include "services/BackendRecords.h"

#include <nlohmann/json_fwd.hpp>

#include <string>
#include <vector>

namespace ZUB
{

class Analytics;
class BackendClient;

// The analytics events of one frame on their way to the backend, which gets them in one request. Other analytics
// services hear of each at once. What isn't delivered is lost.
class EventBatch
{
public:
    EventBatch(BackendClient& backend, Analytics& analytics) : _backend(backend), _analytics(analytics) {}

    // Nothing is written before the sign-in.
    void Write(const std::string& name, const nlohmann::ordered_json& fields);
    void Send();

private:
    static constexpr std::size_t k_maxEventsPerBatch = 20;

    BackendClient& _backend;
    Analytics& _analytics;
    std::vector<BackendEvent> _events;
    bool _isDisabled = false; // for good, after a frame with too many
};

} // namespace ZUB
