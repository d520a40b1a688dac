#pragma once

#include "simulation/BattleModel.h"
#include "views/battle/RollbackSimulationView.h"

namespace ZUB
{

// An entity's state, read directly from the simulation's current tick. Nothing is copied, so the parameters stay valid
// across ticks and rollbacks.
class SimulationPoseBuilderParameters : public EntityView::IPoseBuilderParameters
{
public:
    explicit SimulationPoseBuilderParameters(const RollbackSimulationView& view) : _view(view) {}

    Platform::Pose GetPositionAndDirection(PoseSource poseSource) const override;
    int GetIndex(PoseSource poseSource) const override;
    int GetLayer(PoseSource poseSource) const override;
    std::uint32_t Seed() const override;

protected:
    const IEntityViewElementData* FindOverride(const std::string& id) const override;

    virtual Platform::Pose OwnPose() const = 0;
    virtual int OwnIndex() const = 0;
    virtual int OwnLayer() const { return Layers::normal; }
    virtual int OwnerIndex() const = 0;
    virtual int TargetIndex() const { return TargetOf(OwnerIndex()); }

    const CoreState& State() const;
    const TempState& Tick() const;
    Platform::Pose PoseOf(int battlerIndex) const;
    int TargetOf(int battlerIndex) const;

    const RollbackSimulationView& _view;
};

class PoseBuilderParametersFromRollbackSimulationViewBattler final : public SimulationPoseBuilderParameters
{
public:
    PoseBuilderParametersFromRollbackSimulationViewBattler(const RollbackSimulationView& view, int battlerIndex)
        : SimulationPoseBuilderParameters(view), _battlerIndex(battlerIndex)
    {}

    int Frame() const override;
    float PartialFrame() const override;
    BlowWeight Weight() const override { return _view.LastBlow(_battlerIndex).weight; }
    bool IsFromAfar() const override { return _view.LastBlow(_battlerIndex).isFromAfar; }
    bool MayBeLate() const override { return _battlerIndex != _view.LocalBattlerIndex(); }
    const WeaponBuilderData* OwnWeapon() const override;

protected:
    Platform::Pose OwnPose() const override { return PoseOf(_battlerIndex); }
    int OwnIndex() const override { return _battlerIndex; }
    int OwnLayer() const override { return LayerUtils::GetLayer(_battlerIndex); }
    int OwnerIndex() const override { return _battlerIndex; }

private:
    const int _battlerIndex;
};

class PoseBuilderParametersFromRollbackSimulationViewProjectile final : public SimulationPoseBuilderParameters
{
public:
    PoseBuilderParametersFromRollbackSimulationViewProjectile(const RollbackSimulationView& view, int instanceId)
        : SimulationPoseBuilderParameters(view), _projectileInstanceId(instanceId)
    {}

    int Frame() const override;
    float PartialFrame() const override;
    bool HasStruck() const override { return Projectile().projectileState.hitContact; }

protected:
    Platform::Pose OwnPose() const override;
    int OwnIndex() const override { return _view.GetProjectileIndex(_projectileInstanceId); }
    int OwnerIndex() const override;

private:
    const ProjectileCoreState& Projectile() const;

    const int _projectileInstanceId;
};

class PoseBuilderParametersFromRollbackSimulationViewHit final : public SimulationPoseBuilderParameters
{
public:
    PoseBuilderParametersFromRollbackSimulationViewHit(const RollbackSimulationView& view, int instanceId)
        : SimulationPoseBuilderParameters(view), _hitInstanceId(instanceId)
    {}

    int Frame() const override { return 0; }
    float PartialFrame() const override { return 0; }
    BlowWeight Weight() const override;

protected:
    Platform::Pose OwnPose() const override;
    int OwnIndex() const override { return _view.GetHitIndex(_hitInstanceId); }
    int OwnerIndex() const override;
    int TargetIndex() const override;

private:
    const struct Hit& Hit() const;

    const int _hitInstanceId;
};

} // namespace ZUB
