#pragma once

#include "services/BackendRecords.h"

#include <nlohmann/json_fwd.hpp>

#include <string>
#include <vector>

namespace ZUB
{

class Analytics;
class BackendClient;

// Batches the analytics events of a frame into one request to the backend. Other analytics services get each event at
// once. Events that can't be delivered are lost.
class EventBatch
{
public:
    EventBatch(BackendClient& backend, Analytics& analytics) : _backend(backend), _analytics(analytics) {}

    // Events before the sign-in are ignored.
    void Write(const std::string& name, const nlohmann::ordered_json& fields);
    void Send();

private:
    static constexpr std::size_t k_maxEventsPerBatch = 20;

    BackendClient& _backend;
    Analytics& _analytics;
    std::vector<BackendEvent> _events;
    bool _isDisabled = false; // permanently, after a frame with too many events
};

} // namespace ZUB
