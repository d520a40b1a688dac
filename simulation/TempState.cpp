#include "simulation/TempState.h"

namespace ZUB
{

TempState::TempState()
{
    hits.reserve(16);
    superStartRequests.reserve(2);
    predictionRequests.reserve(32);
    predictionResults.reserve(32);
}

void TempState::Clear()
{
    hitPriorities = {};
    hits.clear();
    superStartRequests.clear();
    predictionRequests.clear();
    predictionResults.clear();
}

} // namespace ZUB
