#include "tools/battle/PlayBattle.h"

#include "platform/base/Text.h"
#include "tools/battle/TestArguments.h"

#include <gmock/gmock.h>

#include <filesystem>
#include <regex>
#include <sstream>
#include <unistd.h>

namespace
{

std::string Told(const std::vector<std::string>& arguments)
{
    std::ostringstream out;
    PlayBattle(ParseArguments(arguments), {"Ada", "Bo"}, out);
    return out.str();
}

TEST(PlayBattleTest, TellsOfAllDamage)
{
    for (int seed = 1; seed <= 20; seed++)
    {
        // The time limit often ends the battle amid a series of blows, whose damage the story has to tell all the same.
        const std::string story = Told({"--seed", std::to_string(seed), "--time-limit", "20"});
        std::array<int, 2> damage{};
        const std::regex blows("(?:(Ada|Bo) hits|blocks (Ada|Bo)'s) .*: (\\d+) damage");
        for (std::sregex_iterator blow(story.begin(), story.end(), blows), end; blow != end; ++blow)
            damage[(*blow)[1] == "Bo" || (*blow)[2] == "Bo"] += std::stoi((*blow)[3]);
        EXPECT_THAT(story, testing::HasSubstr(Platform::Format("\"damage\": [{0}, {1}]", damage[0], damage[1])));
    }
}

TEST(PlayBattleTest, ReplaysWhatItHasRecorded)
{
    const std::string file = std::filesystem::temp_directory_path() / ("battle." + std::to_string(::getpid()));
    const std::string result = Told({"--quiet", "--record0", file + ".0", "--record1", file + ".1"});
    EXPECT_THAT(
        result,
        testing::MatchesRegex("\\{\"ticks\": [0-9]+, \"endReason\": \"KO\", .*\"hash\": \"[0-9a-f]{16}\"\\}\n"));
    EXPECT_EQ(Told({"--quiet", "--player0", file + ".0", "--player1", file + ".1", "--mispredict", "8"}), result);
    for (const char* player : {".0", ".1"})
        std::filesystem::remove(file + player);
}

TEST(PlayBattleTest, RefusesFilesBeforeItBegins)
{
    for (const char* option : {"--player0", "--record0"})
    {
        std::ostringstream out;
        EXPECT_THROW(
            PlayBattle(ParseArguments({option, "/no/such/folder/file"}), {"Ada", "Bo"}, out), Platform::UsageError);
        EXPECT_EQ(out.str(), "");
    }
}

} // namespace
