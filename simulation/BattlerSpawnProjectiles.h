#pragma once

#include "simulation/Float2Extensions.h"
#include "simulation/StateUpdate.h"

namespace ZUB
{

struct BattlerSpawnProjectiles
{
    static void UpdateBattler(CoreState& core, int battlerId, const StateKeyframe& keyframe)
    {
        const BattlerCoreState& battler = core.battlers[battlerId];
        if (battler.state.partialTick != 0)
            return;
        for (const CreateProjectileData& spawn : keyframe.projectiles)
        {
            const bool fromTarget = spawn.offsetReference == OffsetReference::Target;
            const Float2 reference = (fromTarget ? TargetOf(core, battler) : battler).position.value;

            ProjectileCoreState& projectile = core.projectiles.emplace_back();
            projectile.projectile.ownerId = battlerId;
            // The id overflows after 36 s, which is fine: it only has to be unique among the projectiles in flight.
            projectile.projectile.instanceId = battler.state.stateId * 100 +
                                               core.globalBattleState.globalTick * 1000000 + battlerId * 10 + spawn.id +
                                               10;
            projectile.projectile.commandType = battler.statistics.lastCommandType;
            projectile.projectileState.projectileStateId = spawn.projectileInitialStateId;
            projectile.projectileState.level = battler.state.level;
            projectile.position.value = reference + TransformVector(spawn.offset, battler.direction.value);
            projectile.direction.value = TransformVector(spawn.direction, battler.direction.value);
        }
    }
};

} // namespace ZUB
