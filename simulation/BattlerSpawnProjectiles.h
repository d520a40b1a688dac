#pragma once

#include "simulation/Float2Extensions.h"
#include "simulation/StateUpdate.h"

namespace ZUB
{

struct BattlerSpawnProjectiles
{
    static void UpdateBattler(CoreState& core, int battlerId, const StateKeyframe& keyframe)
    {
        const BattlerCoreState& battler = core.Battlers[battlerId];
        if (battler.State.PartialTick != 0)
            return;
        for (const CreateProjectileData& spawn : keyframe.Projectiles)
        {
            const bool fromTarget = spawn.OffsetReference == OffsetReference::Target;
            const Float2 reference = (fromTarget ? TargetOf(core, battler) : battler).Position.Value;

            ProjectileCoreState& projectile = core.Projectiles.emplace_back();
            projectile.Projectile.OwnerId = battlerId;
            projectile.Projectile.InstanceId = battler.State.StateId * 100 +
                                               core.GlobalBattleState.GlobalTick * 1000000 + battlerId * 10 + spawn.Id +
                                               10;
            projectile.Projectile.CommandType = battler.Statistics.LastCommandType;
            projectile.ProjectileState.ProjectileStateId = spawn.ProjectileInitialStateId;
            projectile.ProjectileState.Level = battler.State.Level;
            projectile.Position.Value = reference + TransformVector(spawn.Offset, battler.Direction.Value);
            projectile.Direction.Value = TransformVector(spawn.Direction, battler.Direction.Value);
        }
    }
};

} // namespace ZUB
