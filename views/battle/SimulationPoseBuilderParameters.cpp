#include "views/battle/SimulationPoseBuilderParameters.h"

namespace ZUB
{
namespace
{

// Held by a pause, a pose still creeps on: a tick of its clip in a second.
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
    return State().battlers.at(static_cast<std::size_t>(_battlerIndex)).state.currentTick;
}

float PoseBuilderParametersFromRollbackSimulationViewBattler::PartialFrame() const
{
    return Creep(State().battlers.at(static_cast<std::size_t>(_battlerIndex)).state.partialTick);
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

Platform::Pose PoseBuilderParametersFromRollbackSimulationViewHit::OwnPose() const
{
    const ZUB::Hit& hit = Hit();
    const Float2 position = State().battlers.at(static_cast<std::size_t>(hit.targetId)).position.value;
    return ToPose(position, {-hit.direction.x, -hit.direction.y});
}

int PoseBuilderParametersFromRollbackSimulationViewHit::OwnerIndex() const { return Hit().ownerId; }
int PoseBuilderParametersFromRollbackSimulationViewHit::TargetIndex() const { return Hit().targetId; }

} // namespace ZUB
