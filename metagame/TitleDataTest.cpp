#include "metagame/TitleData.h"

#include <gtest/gtest.h>

using namespace ZUB;

TEST(TitleDataTest, LevelsFollowFromAllTheXP)
{
    TitleData title;
    EXPECT_EQ(title.CalculateDisplayLevelAndXP(40), std::pair(0, 40)) << "without level tables";
    title.LoadTitleData({{"ProgressionData", R"({
        "PlayerProgression": {"LevelOffset": 1, "LevelUpRequirements": [{"XP": 20}, {"XP": 50}, {"XP": 100}]},
        "CardProgression": {"Rare": {"LevelOffset": 3, "LevelUpInfos": [{"Amount": 2, "Cost": 50, "XP": 6}]}}
    })"}});

    struct Case
    {
        int xp;
        int level;
        std::pair<int, int> display;
    };
    const Case cases[] = {{0, 0, {1, 0}}, {19, 0, {1, 19}}, {20, 1, {2, 0}}, {75, 2, {3, 5}}, {1000, 3, {4, 830}}};
    for (const auto& [xp, level, display] : cases)
    {
        EXPECT_EQ(title.CalculateLevel(static_cast<float>(xp)), level) << xp;
        EXPECT_EQ(title.CalculateDisplayLevelAndXP(xp), display) << xp;
    }
    EXPECT_EQ(title.CalculateDisplayLevelAndXP(20.5f), std::pair(2, 0.5f));
    EXPECT_EQ(title.GetPlayerLevelUpRequirement(2)->xp, 100);
    EXPECT_FALSE(title.GetPlayerLevelUpRequirement(3));

    EXPECT_EQ(title.GetLevelUpRequirement(Rarity::Rare, 0)->cost, 50);
    EXPECT_FALSE(title.GetLevelUpRequirement(Rarity::Rare, 1)) << "the highest level";
    EXPECT_FALSE(title.GetLevelUpRequirement(Rarity::Rare, -1));
    EXPECT_FALSE(title.GetLevelUpRequirement(Rarity::Epic, 0));
}

TEST(TitleDataTest, AbsentKeysKeepTheirValues)
{
    TitleData title;
    title.LoadTitleData({{"AccelerationSecondsPerHC", "600"}});
    title.LoadTitleData({{"MinTrophiesToOnline", "300"}});
    EXPECT_EQ(title.AccelerationSecondsPerHC(), 600);
    EXPECT_EQ(title.RemindTutorialTrophies(), 200);
    EXPECT_EQ(title.AllCards().size(), 16);

    title.LoadTitleData({{"RemindTutorialTrophies", "abc"}, {"AllCards", R"(["AxeKick"])"}});
    EXPECT_EQ(title.RemindTutorialTrophies(), 0);
    EXPECT_EQ(title.AllCards(), std::vector<std::string>{"AxeKick"});
}

TEST(TitleDataTest, RandomAvatarsKeepTheirNamesWhereTheyHaveOne)
{
    TitleData title;
    EXPECT_FALSE(title.GetRandomReadyPlayerMeAvatarId());
    EXPECT_FALSE(title.GetRandomBattlerNameAndReadyPlayerMeAvatarId().first);

    const auto load = [&](const char* isParallel) {
        title.LoadTitleData(
            {{"ReadyPlayerMeRandomAvatars",
              std::string(R"({"Parallel": )") + isParallel +
                  R"(, "Names": ["0", "1", "2"], "AvatarIds": ["0", "1", "2", "3", "4"]})"}});
    };
    const auto pairs = [&] {
        std::set<std::string> found;
        for (int i = 0; i < 1000; ++i)
        {
            const auto [name, avatar] = title.GetRandomBattlerNameAndReadyPlayerMeAvatarId();
            found.insert(name.value() + avatar.value());
        }
        return found;
    };
    load("true");
    EXPECT_EQ(pairs(), (std::set<std::string>{"00", "11", "22", "03", "14"}));
    load("false");
    EXPECT_EQ(pairs().size(), 15);
}
