#include "views/battle/BattleTracker.h"

#include "platform/scene/Turning.h"
#include "simulation/BattleConstants.h"
#include "simulation/BattleModel.h"
#include "views/battle/RollbackSimulationView.h"

#include <algorithm>

namespace ZUB
{
void BattleTracker::Advance(const BattleModel& model, float factor)
{
    const CoreState& state = model.BattleState().coreState;
    const BattlerCoreState& local = state.battlers.at(static_cast<std::size_t>(_localBattlerIndex));
    _targetBattlerIndex = local.targeter.target;
    const BattlerCoreState& target = state.battlers.at(static_cast<std::size_t>(_targetBattlerIndex));

    const float share = std::clamp(factor, 0.0F, 1.0F);
    const auto approach = [share](Platform::Pose& pose, const BattlerCoreState& battler) {
        const Platform::Pose now = ToPose(battler.position.value, battler.direction.value);
        pose = share < 1
                   ? Platform::Pose{Mix(pose.position, now.position, share), Slerp(pose.rotation, now.rotation, share)}
                   : now;
    };
    approach(_current.local, local);
    approach(_current.target, target);
    _localPlace.Record(state.globalBattleState.globalTick, share, {_current.local});
    _targetPlace.Record(state.globalBattleState.globalTick, share, {_current.target});
    _current.isLocalFelled = IsFelled(local, model);
    _current.isTargetFelled = IsFelled(target, model);
    constexpr float k_goingAside = 10; // ticks that the camera takes to step aside when the player shoots
    constexpr float k_comingBack = 36; // ticks that the camera takes to return
    _current.shotShare = std::clamp(
        _current.shotShare + (IsShooting(model, _localBattlerIndex) ? share / k_goingAside : -share / k_comingBack),
        0.0F, 1.0F);
    _current.tick = static_cast<float>(state.globalBattleState.globalTick) - 1 + share;
    Accentuate(model);
}

void BattleTracker::CompleteFrame()
{
    if (const auto* shown = _localPlace.Show())
        _current.local = shown->place;
    if (const auto* shown = _targetPlace.Show())
        _current.target = shown->place;
}

// Limits impact flashes to one a second, because flashes that fill the screen are dangerous when frequent. The flash of
// the final blow is always shown.
void BattleTracker::Accentuate(const BattleModel& model)
{
    const CrowdExcitement crowdExcitement = _current.accent.crowdExcitement;
    Accent& accent = _current.accent = AccentOf(model);
    accent.crowdExcitement = crowdExcitement;
    if (!accent.isImpact)
        return;
    const int start = model.BattleState().coreState.globalBattleState.globalTick - accent.tick;
    const int since = start - _current.impactTick;
    accent.isImpact = since == 0 || since >= BattleConstants::TicksPerSecond || accent.kind == Accent::Kind::KO;
    if (accent.isImpact)
        _current.impactTick = start;
}

} // namespace ZUB
