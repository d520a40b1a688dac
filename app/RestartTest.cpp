#include "app/TestApp.h"
#include "framework/messaging/AvatarMessages.h"
#include "framework/messaging/DialogMessages.h"
#include "framework/screens/DialogViewData.h"
#include "framework/screens/MessageModel.h"
#include "metagame/IPlayerData.h"
#include "platform/base/CountedMemory.h"

#include <gtest/gtest.h>

namespace ZUB
{
namespace
{

struct BrokenToast final : IMessageModel
{
    void NewMessage(Messages) override { throw std::runtime_error("broken"); }
};

class RestartTest : public testing::Test
{
protected:
    RestartTest()
    {
        app.registrations = [](Platform::ScopeBuilder& builder) {
            builder.Register<BrokenToast>().As<IMessageModel>();
        };
        app.Open();
        app.Pass(3);
        app.Press("Reject");
    }

    void Fail()
    {
        app.Publish(TakePhotoMessage{});
        EXPECT_EQ(app.Screens(), "OptionsDialogScreen");
    }

    TestApp app;
};

TEST_F(RestartTest, AFailureLeadsToANewStart)
{
    const std::weak_ptr player = app.Find<IPlayerData>();
    Fail();
    EXPECT_EQ(app.Find<DialogViewData>()->id, "UnhandledExceptionDialog");
    app.TakeLog("");
    app.Press("Accept");
    EXPECT_EQ(app.Screens(), "HomeScreen");
    EXPECT_TRUE(player.expired()) << "nothing of the old sign-in is left";
}

TEST_F(RestartTest, RestartsLeaveNothingBehind)
{
    const auto restart = [this](int times) {
        for (int i = 0; i < times; i++)
        {
            Fail();
            app.Press("Accept");
        }
        app.interface.isDrawn = true; // which takes new pictures to the graphics card
        app.Pass(0.01);
        app.interface.isDrawn = false;
        app.TakeLog("");
        return Platform::s_liveAllocations.load();
    };
    const long first = restart(2);
    const long last = restart(100);
    constexpr long k_tickets = 2 * 100; // the backend keeps one for each sign-in
    EXPECT_LT(last, first + k_tickets + 50);
}

} // namespace
} // namespace ZUB
