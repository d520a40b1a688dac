#include "app/TestApp.h"
#include "framework/messaging/AvatarMessages.h"
#include "framework/messaging/DialogMessages.h"
#include "framework/messaging/MenuMessages.h"
#include "framework/screens/DialogViewData.h"
#include "metagame/IPlayerData.h"
#include "platform/base/CountedMemory.h"
#include "platform/reactive/Subject.h"
#include "services/Camera.h"

#include <gtest/gtest.h>

namespace ZUB
{
namespace
{

struct BrokenCameras final : ICameras
{
    bool HasPermission() const override { throw std::runtime_error("broken"); }
    Platform::Task<bool> RequestPermission() override { return Platform::Task<bool>::FromResult(false); }
    std::vector<CameraDevice> Devices() override { return {}; }
    Platform::IStream<CameraDevice>& Added() override { return added; }
    std::unique_ptr<ICameraFeed> Open(const std::string&, int, int) override { return nullptr; }

    Platform::Subject<CameraDevice> added;
};

class RestartTest : public testing::Test
{
protected:
    RestartTest()
    {
        app.registrations = [](Platform::ScopeBuilder& builder) { builder.Register<BrokenCameras>().As<ICameras>(); };
        app.Open();
        app.Pass(3);
        app.Press("Reject");
    }

    void Fail()
    {
        app.Publish(OpenAvatarEditorMessage{});
        app.Publish(TakePhotoMessage{});
        EXPECT_TRUE(app.Screens().ends_with("OptionsDialogScreen")) << app.Screens();
    }
    void StartAnew()
    {
        app.Press("Accept");
        app.Press("Reject"); // leaves the avatar editor without saving
    }

    TestApp app;
};

TEST_F(RestartTest, AFailureLeadsToANewStart)
{
    const std::weak_ptr player = app.Find<IPlayerData>();
    Fail();
    EXPECT_EQ(app.Find<DialogViewData>()->id, "UnhandledExceptionDialog");
    app.TakeLog("");
    StartAnew();
    EXPECT_EQ(app.Screens(), "HomeScreen");
    EXPECT_TRUE(player.expired()) << "nothing of the old sign-in is left";
}

TEST_F(RestartTest, RestartsLeaveNothingBehind)
{
    const auto restart = [this](int times) {
        for (int i = 0; i < times; i++)
        {
            Fail();
            StartAnew();
        }
        app.interface.isDrawn = true; // drawing uploads new textures to the graphics card
        app.Pass(0.01);
        app.interface.isDrawn = false;
        app.TakeLog("");
        return Platform::s_liveAllocations.load();
    };
    const long first = restart(2);
    constexpr int k_restarts = 60;
    const long last = restart(k_restarts);
    constexpr long k_tickets = 2 * k_restarts; // the backend keeps a ticket for each sign-in
    EXPECT_LT(last, first + k_tickets + 50);
}

// Detects leaked scene objects, assets and nodes of the reactive graph, because leaks would grow with each fight.
TEST(TwentyFightsTest, LeaveNothingBehind)
{
    TestApp app;
    app.Open();
    app.Press("Reject");
    const auto await = [&](const char* screen) {
        constexpr double k_step = 0.1; // seconds per frame, so that each frame simulates several ticks
        for (double passed = 0; passed < 200 && !app.Screens().ends_with(screen); passed += k_step)
            app.frames.Step(k_step);
        ASSERT_TRUE(app.Screens().ends_with(screen)) << app.Screens();
    };
    // Things that are drawn for the first time, such as glyphs, are cached. So memory may grow after some fights, but
    // not after each.
    int growths = 0;
    long former = 0;
    for (int i = 0; i < 20; ++i)
    {
        app.Press("Fight");
        await("BattleResultScreen");
        app.Publish(AcceptMessage());
        await("HomeScreen");
        app.Pass(10); // until the rewards have been shown
        app.interface.isDrawn = true;
        app.Pass(0.01);
        app.interface.isDrawn = false;
        app.TakeLog("");
        const long present = Platform::s_liveAllocations;
        growths += present > std::exchange(former, present) ? 1 : 0;
    }
    EXPECT_LT(growths, 12);
}

} // namespace
} // namespace ZUB
