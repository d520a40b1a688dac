#include "battle/runtime/BattleTokens.h"

#include <gtest/gtest.h>

namespace ZUB
{
namespace
{

TEST(BattleTokens, CountEachPartInPercentOfItsBattlersHealth)
{
    BattleSettings settings;
    settings.battleDefinition.battlers = {{.level = 0}, {.level = 1}}; // full health: 3000 and 3300
    struct Case
    {
        ScoreData score;
        int tokens;
    };
    for (const auto& [score, tokens] : std::initializer_list<Case>{
             {{1500, 3300, 330}, 160},
             {{1, 0, 0}, 1},
             {{-5, 9000, 0}, 200},
             {{0, 0, 2'000'000'000}, 200},
         })
        EXPECT_EQ(CountBattleTokens(settings, score, 0), tokens) << score.health;
    EXPECT_EQ(CountBattleTokens(settings, {3300, 3000, 0}, 1), 200) << "from the other side";
}

} // namespace
} // namespace ZUB
