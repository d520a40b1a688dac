#include "views/battle/HeightOf.h"

#include "simulation/BattleModel.h"
#include "simulation/BattleSimulationDatabases.h"

#include <gtest/gtest.h>

namespace ZUB
{
namespace
{

TEST(HeightOfTest, ASweepLandsAtTheLegs_EvenOfWhoeverFalls)
{
    enum State
    {
        Sweep,
        Stand,
        BlockLeg,
        FallSmashed,
        StaggerBelly,
        GroundPoundSpecial
    };
    const std::vector<std::string> names{"Sweep",       "Stand",        "BlockLeg",
                                         "FallSmashed", "StaggerBelly", "GroundPoundSpecial"};
    constexpr int k_kick = 7;
    HitDefData sweep;
    sweep.hitBoxEffect.effectOnHit = {.hitId = k_kick, .hitReactionSetId = 1};
    sweep.hitBoxEffect.effectOnBlock = {.hitId = k_kick + 1, .hitReactionSetId = 0};
    BattleSimulationDatabases databases;
    databases.stateDatabase.entries.resize(names.size());
    for (const State blow : {Sweep, GroundPoundSpecial})
        databases.stateDatabase.entries[blow].keyframes = {{.tick = 13, .hitDef = sweep}};
    databases.hitReactionSetDatabase.entries = {{.states = {{BlockLeg, {0, 1}}}}, {.states = {{FallSmashed, {0, 1}}}}};

    const auto height = [&](State owner, State target, int hitId) {
        CoreState state;
        state.battlers[0].state = {.stateId = owner, .currentTick = 13};
        state.battlers[1].state.stateId = target;
        return HeightOf({.ownerId = 0, .targetId = 1, .hitId = hitId}, state, databases, names);
    };
    const float legs = height(Sweep, BlockLeg, k_kick + 1);
    EXPECT_LT(legs, 0.6F);
    EXPECT_EQ(height(Sweep, FallSmashed, k_kick), legs);
    // An arrow that was shot before the sweep lands at the height of the victim's state, not at that of the sweep.
    EXPECT_GT(height(Sweep, StaggerBelly, k_kick + 2), 1);
    EXPECT_GT(height(Stand, StaggerBelly, k_kick), 1);
    EXPECT_LT(height(GroundPoundSpecial, StaggerBelly, k_kick + 2), legs); // this attack comes out of the floor
    EXPECT_EQ(height(GroundPoundSpecial, BlockLeg, k_kick + 1), legs);     // a blocked blow lands on the shield
}

} // namespace
} // namespace ZUB
