#include "views/battle/SimulationPoseBuilderParameters.h"

#include "battle/content/SimulationIds.h"
#include "simulation/BattleSimulationDatabases.h"
#include "views/battle/Ending.h"
#include "views/battle/HeightOf.h"
#include "views/battle/WeightOf.h"

#include <algorithm>

namespace ZUB
{
namespace
{

// During a hit pause, animations go on in extreme slow motion: one tick per second.
float Creep(int partialTick) { return static_cast<float>(partialTick) / 60; }

} // namespace

const CoreState& SimulationPoseBuilderParameters::State() const { return _view.BattleModel().BattleState().coreState; }
const TempState& SimulationPoseBuilderParameters::Tick() const { return _view.BattleModel().TempState(); }

Platform::Pose SimulationPoseBuilderParameters::PoseOf(int battlerIndex) const
{
    const BattlerCoreState& battler = State().battlers.at(static_cast<std::size_t>(battlerIndex));
    return ToPose(battler.position.value, battler.direction.value);
}

int SimulationPoseBuilderParameters::TargetOf(int battlerIndex) const
{
    return State().battlers.at(static_cast<std::size_t>(battlerIndex)).targeter.target;
}

Platform::Pose SimulationPoseBuilderParameters::GetPositionAndDirection(PoseSource poseSource) const
{
    switch (poseSource)
    {
    case PoseSource::Owner:
        return PoseOf(OwnerIndex());
    case PoseSource::Target:
        return PoseOf(TargetIndex());
    default:
        return OwnPose();
    }
}

int SimulationPoseBuilderParameters::GetIndex(PoseSource poseSource) const
{
    switch (poseSource)
    {
    case PoseSource::Owner:
        return OwnerIndex();
    case PoseSource::Target:
        return TargetIndex();
    default:
        return OwnIndex();
    }
}

int SimulationPoseBuilderParameters::GetLayer(PoseSource poseSource) const
{
    return poseSource == PoseSource::Self ? OwnLayer() : LayerUtils::GetLayer(GetIndex(poseSource));
}

std::uint32_t SimulationPoseBuilderParameters::Seed() const
{
    auto seed = static_cast<std::uint32_t>(State().globalBattleState.globalTick);
    for (const BattlerData& battler : _view.BattleModel().Databases().battlerDatabase->entries)
        seed = seed * 0x9E3779B1U + battler.randomSeed;
    return seed;
}

const IEntityViewElementData* SimulationPoseBuilderParameters::FindOverride(const std::string& id) const
{
    const BattlerViewDataProvider* provider = _view.BattlerViewDataProvider();
    if (provider && id == "Battler0")
        return provider->GetBattlerViewData(OwnerIndex());
    if (provider && id == "Battler1")
        return provider->GetBattlerViewData(TargetIndex());
    return nullptr;
}

int PoseBuilderParametersFromRollbackSimulationViewBattler::Frame() const
{
    if (const auto ending = EndingOf(State(), _battlerIndex))
        return ending->tick;
    return State().battlers.at(static_cast<std::size_t>(_battlerIndex)).state.currentTick;
}

float PoseBuilderParametersFromRollbackSimulationViewBattler::PartialFrame() const
{
    const auto& battler = State().battlers.at(static_cast<std::size_t>(_battlerIndex));
    const auto& state = battler.state;
    // During a hit pause, the victim trembles between the clip's first two ticks, less and less.
    const auto& global = State().globalBattleState;
    const int left = global.tickType == TickType::KOPause && battler.health.value <= 0
                         ? 30 - (global.globalTick - global.globalStateStartTick)
                         : battler.paused.ticks;
    if (state.currentTick == 0 && left > 0)
        return left % 4 < 2 ? 0 : std::min(0.1F * static_cast<float>(left), 0.9F);
    return Creep(state.partialTick);
}

const WeaponBuilderData* PoseBuilderParametersFromRollbackSimulationViewBattler::OwnWeapon() const
{
    const auto stance = _view.StanceOf(_battlerIndex);
    return stance ? stance->Weapon() : nullptr;
}

const ProjectileCoreState& PoseBuilderParametersFromRollbackSimulationViewProjectile::Projectile() const
{
    return State().projectiles.at(static_cast<std::size_t>(OwnIndex()));
}

int PoseBuilderParametersFromRollbackSimulationViewProjectile::Frame() const
{
    return Projectile().projectileState.currentTick;
}

float PoseBuilderParametersFromRollbackSimulationViewProjectile::PartialFrame() const
{
    return Creep(Projectile().projectileState.partialTick);
}

Platform::Pose PoseBuilderParametersFromRollbackSimulationViewProjectile::OwnPose() const
{
    return ToPose(Projectile().position.value, Projectile().direction.value);
}

int PoseBuilderParametersFromRollbackSimulationViewProjectile::OwnerIndex() const
{
    return Projectile().projectile.ownerId;
}

const Hit& PoseBuilderParametersFromRollbackSimulationViewHit::Hit() const
{
    return Tick().hits.at(static_cast<std::size_t>(OwnIndex()));
}

BlowWeight PoseBuilderParametersFromRollbackSimulationViewHit::Weight() const { return WeightOf(Hit(), State()); }

Platform::Pose PoseBuilderParametersFromRollbackSimulationViewHit::OwnPose() const
{
    const ZUB::Hit& hit = Hit();
    const BattlerCoreState& target = State().battlers.at(static_cast<std::size_t>(hit.targetId));
    Platform::Pose pose = ToPose(target.position.value, {-hit.direction.x, -hit.direction.y});
    pose.position.y = HeightOf(hit, State(), _view.BattleModel().Databases(), _view.Ids().GetStateIds());
    return pose;
}

int PoseBuilderParametersFromRollbackSimulationViewHit::OwnerIndex() const { return Hit().ownerId; }
int PoseBuilderParametersFromRollbackSimulationViewHit::TargetIndex() const { return Hit().targetId; }

} // namespace ZUB
