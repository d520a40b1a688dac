#include "tools/battle/TestArguments.h"

#include <gmock/gmock.h>

namespace
{

TEST(BattleArgumentsTest, ReadsAllOptions)
{
    const Arguments arguments = ParseArguments(
        {"--player1", "idle",    "--trophies0",  "5000",  "--level1",    "3",       "--move-set0",  "DefaultSet",
         "--deck1",   "A,B,C,D", "--record0",    "moves", "--seed",      "7",       "--time-limit", "60",
         "--health",  "900",     "--mispredict", "8",     "--real-time", "--quiet", "--fighter1",   "Ember",
         "--supers",  "8"});
    EXPECT_EQ(arguments.players[0].who, "ai");
    EXPECT_EQ(arguments.players[1].who, "idle");
    EXPECT_EQ(arguments.players[0].trophies, 5000);
    EXPECT_EQ(arguments.players[1].level, 3);
    EXPECT_EQ(arguments.players[0].moveSet, "DefaultSet");
    EXPECT_THAT(arguments.players[1].deck, testing::Optional(testing::ElementsAre("A", "B", "C", "D")));
    EXPECT_EQ(arguments.players[0].recordFile, "moves");
    EXPECT_EQ(arguments.seed, 7);
    EXPECT_EQ(arguments.timeLimit, 60);
    EXPECT_EQ(arguments.health, 900);
    EXPECT_EQ(arguments.mispredictedTicks, 8);
    EXPECT_TRUE(arguments.isRealTime && arguments.isQuiet);
    EXPECT_EQ(arguments.players[0].fighter, "DefaultAvatar4");
    EXPECT_EQ(arguments.players[1].fighter, "Ember");
    EXPECT_TRUE(arguments.isOfSupers);
    EXPECT_EQ(arguments.pictureInterval, 8);
}

TEST(BattleArgumentsTest, SaysWhatIsWrongInOneLine)
{
    const std::vector<std::string> cases[] = {
        {"--players"},     {"--player2", "ai"},    {"ai"},
        {"--seed"},        {"--seed", "-1"},       {"--seed", "99999999999999999999"},
        {"--seed", "1.5"}, {"--mispredict", "31"}, {"--deck0", "A,B,C"},
        {"--record0", ""}};
    for (const auto& wrong : cases)
        EXPECT_THAT(
            [&] { ParseArguments(wrong); }, testing::ThrowsMessage<Platform::UsageError>(testing::AllOf(
                                                testing::HasSubstr(wrong[0]), testing::Not(testing::HasSubstr("\n")))))
            << testing::PrintToString(wrong);
}

} // namespace
