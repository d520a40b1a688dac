#include "simulation/BattlerCoreState.h"

namespace ZUB
{

int Statistics::GetStatistics(SimulationEventTypes type) const
{
    switch (type)
    {
    case SimulationEventTypes::DodgeExecuted:
        return DodgeExecuted;
    case SimulationEventTypes::BackdashExecuted:
        return BackdashExecuted;
    case SimulationEventTypes::HomingDashExecuted:
        return HomingDashExecuted;
    case SimulationEventTypes::NormalExecuted:
        return NormalExecuted;
    case SimulationEventTypes::SpecialExecuted:
        return SpecialExecuted;
    case SimulationEventTypes::SuperExecuted:
        return SuperExecuted;
    case SimulationEventTypes::MovementHit:
        return MovementHit;
    case SimulationEventTypes::MainNormalHit:
        return MainNormalHit;
    case SimulationEventTypes::BlockedHit:
        return BlockedHit;
    case SimulationEventTypes::SuperHit:
        return SuperHit;
    case SimulationEventTypes::Invalid:
        break;
    }
    return 0;
}

void Statistics::Reset()
{
    const CommandType last = LastCommandType;
    *this = {};
    LastCommandType = last;
}

} // namespace ZUB
