#include "simulation/TempState.h"

namespace ZUB
{

TempState::TempState()
{
    Hits.reserve(16);
    SuperStartRequests.reserve(2);
    PredictionRequests.reserve(32);
    PredictionResults.reserve(32);
}

void TempState::Clear()
{
    HitPriorities = {};
    Hits.clear();
    SuperStartRequests.clear();
    PredictionRequests.clear();
    PredictionResults.clear();
}

} // namespace ZUB
