#include "simulation/BattlerCoreState.h"

namespace ZUB
{

int Statistics::GetStatistics(SimulationEventTypes type) const
{
    switch (type)
    {
    case SimulationEventTypes::DodgeExecuted:
        return dodgeExecuted;
    case SimulationEventTypes::BackdashExecuted:
        return backdashExecuted;
    case SimulationEventTypes::HomingDashExecuted:
        return homingDashExecuted;
    case SimulationEventTypes::NormalExecuted:
        return normalExecuted;
    case SimulationEventTypes::SpecialExecuted:
        return specialExecuted;
    case SimulationEventTypes::SuperExecuted:
        return superExecuted;
    case SimulationEventTypes::MovementHit:
        return movementHit;
    case SimulationEventTypes::MainNormalHit:
        return mainNormalHit;
    case SimulationEventTypes::BlockedHit:
        return blockedHit;
    case SimulationEventTypes::SuperHit:
        return superHit;
    case SimulationEventTypes::Invalid:
        break;
    }
    return 0;
}

void Statistics::Reset()
{
    const CommandType last = lastCommandType;
    *this = {};
    lastCommandType = last;
}

} // namespace ZUB
