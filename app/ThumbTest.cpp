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
    // Starts a fight, and plays until the home screen is back.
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
        app.Press("Reject"); // declines the tutorial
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
    constexpr int k_fights = 4;
    constexpr std::size_t k_perFight = 100'000; // bytes of tolerance; a leaked scene would take far more

    app.Open();
    app.Press("Reject");
    const auto fight = [&] {
        Play("Fight");
        app.Pass(5);
        app.TakeLog("");
    };
    // Memory grows at first, because the home screen shows one more won training after each fight, until all slots are
    // full. Memory also varies by chance.
    std::size_t most = 0;
    for (int i = 0; i < 8; ++i)
    {
        fight();
        most = std::max(most, mallinfo2().uordblks);
    }
    const std::size_t objects = CountObjects();
    std::size_t least = SIZE_MAX;
    for (int i = 0; i < k_fights; ++i)
    {
        fight();
        if (i >= k_fights / 2)
            least = std::min(least, mallinfo2().uordblks);
    }
    EXPECT_EQ(CountObjects(), objects);
    EXPECT_LT(least, most + k_fights * k_perFight);
}

} // namespace
} // namespace ZUB
