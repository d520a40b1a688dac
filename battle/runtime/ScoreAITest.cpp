#include "battle/runtime/ScoreAIUpdater.h"
#include "battle/runtime/TestFrozenContent.h"
#include "platform/base/Random.h"

#include <gtest/gtest.h>

namespace ZUB
{
namespace
{

TEST(ScoreAITest, TheStrongerWins)
{
    constexpr int k_battles = 100;
    TestFrozenContent content;
    int wins = 0;
    for (int number = 0; number < k_battles; number++)
    {
        Platform::Random random(static_cast<std::uint64_t>(number));
        for (BattlerDefinition& battler : content.definition.battlers)
            battler.randomSeed = static_cast<std::uint32_t>(random.Range(1, 1000000));
        const int master = number % 2;
        HeadlessBattle battle(content.jobs, 0);
        for (const int player : {0, 1})
            battle.AddPlayer(std::make_unique<ScoreAIUpdater>(
                battle.Inputs(), player,
                AISettings().CreateMaxInputAndTicksPerInputFromTrophies(player == master ? 5000 : 0), random));
        wins += content.Play(battle).coreState.gameResult.winnerId == master;
    }
    EXPECT_GE(wins, k_battles * 8 / 10);
}

TEST(ScoreAITest, ADummyStandsThereToTheEnd)
{
    TestFrozenContent content;
    Platform::Random random(1);
    HeadlessBattle battle(content.jobs, 0);
    for (const int player : {0, 1})
        battle.AddPlayer(std::make_unique<ScoreAIUpdater>(
            battle.Inputs(), player, AISettings().CreateOverridableMaxInputAndTicksPerInputFromTrophies(5000), random));
    EXPECT_EQ(content.Play(battle).coreState.gameResult.gameEndReason, GameEndReason::TimeOut);
    EXPECT_TRUE(battle.Played(0).empty());
}

} // namespace
} // namespace ZUB
