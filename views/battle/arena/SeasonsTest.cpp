#include "battle/content/BattleDefinition.h"
#include "platform/scene/TestScene.h"
#include "platform/stage/Stage.h"
#include "views/battle/arena/Arena.h"
#include "views/battle/arena/Scissors.h"

#include <gtest/gtest.h>

namespace ZUB
{
namespace
{

struct SeasonsTest : Platform::TestScene
{};

// Battles in the same arena can have different moods. Leaves that belong to two of them are recoloured, not made again.
TEST_F(SeasonsTest, WhatBelongsToAMood_IsPrintedOnceInItsColours)
{
    auto& arena = Object("Arena").Add<PrintedArena>();
    Platform::MeshRenderer* leaf = nullptr;
    int prints = 0;
    arena.During({Mood::Spring, Mood::Winter}, arena.Object(), [&](Platform::SceneObject& place) {
        Scissors scissors;
        scissors.CutBox(&Inks::crowns, {0, 10}, {-1, 0}, {1, 2});
        leaf = arena.press.Print(scissors, place).front().Get();
        ++prints;
    });

    arena.SetMood(Mood::Rain);
    EXPECT_EQ(prints, 0);
    for (const Mood mood : {Mood::Spring, Mood::Winter})
    {
        arena.SetMood(mood);
        ASSERT_TRUE(leaf);
        EXPECT_TRUE(leaf->Object().IsActive());
        EXPECT_EQ(leaf->GetColor(), Inks::OfForest(mood).crowns);
    }
    arena.SetMood(Mood::Rain);
    EXPECT_FALSE(leaf->Object().IsActive());
    EXPECT_EQ(prints, 1);
}

TEST(ChangingMoodTest, NoTwoBattlesInARowLookAlike_AndOneStaysAsItIs)
{
    ChangingMood mood;
    std::optional<Mood> last;
    for (const std::uint32_t seed : {7U, 14U, 21U, 8U, 15U}) // the first three share a mood, as do the last two
    {
        const BattleDefinition battle{{{.randomSeed = seed}, {}}};
        const Mood shown = mood.In(battle);
        EXPECT_NE(shown, last) << seed;
        EXPECT_EQ(mood.In(battle), shown) << seed;
        last = shown;
    }
}

} // namespace
} // namespace ZUB
