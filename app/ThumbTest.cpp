#include "app/Thumb.h"

#include "app/TestApp.h"
#include "framework/messaging/MenuMessages.h"
#include "platform/scene/Scenes.h"

#include <gtest/gtest.h>

#include <malloc.h>

namespace ZUB
{
namespace
{

std::size_t CountBelow(const Platform::SceneObject& object)
{
    std::size_t count = 1;
    for (const auto& child : object.Children())
        count += CountBelow(*child);
    return count;
}

struct ThumbTest : testing::Test
{
    // Until the thumb has come home.
    void Play(const std::string& begin)
    {
        app.Press(begin);
        Thumb thumb(app.frames, app.interface.pointers);
        for (int second = 0; second < 300 && !thumb.IsHome(); ++second)
            app.Pass(1);
        ASSERT_TRUE(thumb.IsHome()) << app.Screens();
    }

    std::size_t CountObjects() const
    {
        std::size_t count = 0;
        for (auto* scene : {&app.interface.scenes.Surviving(), &app.interface.scenes.Active()})
            for (const auto& root : scene->Objects())
                count += CountBelow(*root);
        return count;
    }

    mutable TestApp app;
};

TEST_F(ThumbTest, BeatsBeginners)
{
    int victories = 0;
    for (int seed = 1; seed <= 10; ++seed)
    {
        app.seed = seed;
        app.Open("player" + std::to_string(seed));
        app.Press("Reject"); // the tutorial's offer
        app.TakeLog("");
        Play("Fight");
        victories += app.TakeLog("Event received_battle_rewards ").find("\"trophies_delta\":32") != std::string::npos;
    }
    EXPECT_GE(victories, 7);
}

TEST_F(ThumbTest, LearnsTheTutorialFromItsHints)
{
    app.Open();
    app.Press("Reject");
    Play("RunTutorialBattleMessage {}");
    EXPECT_NE(app.TakeLog("Event finish_battle "), "");
}

TEST_F(ThumbTest, FightsLeaveNothingBehind)
{
    constexpr int k_fights = 6;
    constexpr std::size_t k_perFight = 100'000; // bytes: nothing is exact, but a fight's scene weighs far more

    app.Open();
    app.Press("Reject");
    const auto fight = [&] {
        Play("Fight");
        app.Pass(5);
        app.TakeLog("");
    };
    for (int i = 0; i < 4; ++i)
        fight(); // and home shows a won training more, until there is no slot left
    const std::size_t objects = CountObjects();
    const std::size_t memory = mallinfo2().uordblks;
    for (int i = 0; i < k_fights; ++i)
        fight();
    EXPECT_EQ(CountObjects(), objects);
    EXPECT_LT(mallinfo2().uordblks, memory + k_fights * k_perFight);
}

} // namespace
} // namespace ZUB
