#include "views/battle/BattlePoseTracker.h"

#include "platform/scene/Turning.h"
#include "simulation/BattleModel.h"
#include "views/battle/RollbackSimulationView.h"

#include <algorithm>

namespace ZUB
{

void BattlePoseTracker::Advance(const BattleModel& model, float factor)
{
    const CoreState& state = model.BattleState().coreState;
    const BattlerCoreState& local = state.battlers.at(static_cast<std::size_t>(_localBattlerIndex));
    _targetBattlerIndex = local.targeter.target;
    const BattlerCoreState& target = state.battlers.at(static_cast<std::size_t>(_targetBattlerIndex));

    const float share = std::clamp(factor, 0.0F, 1.0F);
    const auto approach = [share](Platform::Pose& pose, const BattlerCoreState& battler) {
        const Platform::Pose now = ToPose(battler.position.value, battler.direction.value);
        pose = share < 1
                   ? Platform::Pose{Mix(pose.position, now.position, share), Turn(pose.rotation, now.rotation, share)}
                   : now;
    };
    approach(_poses.local, local);
    approach(_poses.target, target);
    _poses.tick = static_cast<float>(state.globalBattleState.globalTick) - 1 + share;
}

} // namespace ZUB
