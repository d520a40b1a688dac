#include "services/local/LocalBackend.h"

#include "platform/frame/FrameLoop.h"
#include "services/BackendClient.h"
#include "services/local/TestEconomy.h"
#include "services/local/TestFolder.h"

#include <gtest/gtest.h>

using namespace ZUB;

namespace
{

ExecuteFunctionRequest Gift() { return {"ClaimDailyGift", R"({"IdempotencyKey": "gift"})"}; }

} // namespace

TEST(LocalBackendTest, AnswersInTheNextFrameWithoutAThread)
{
    Platform::FrameLoop frames;
    frames.SetUtcNow(std::chrono::sys_days(std::chrono::January / 1 / 2026));
    LocalBackend backend({.databasePath = ":memory:", .contentFolder = k_testEconomy, .hasThread = false}, frames);
    BackendClient client(backend, frames);

    const auto signIn = client.Call(LoginWithCustomIDRequest{"device"});
    frames.Step(0.1);
    EXPECT_TRUE(signIn.IsCompleted());
    const auto gift = client.Call(Gift());
    EXPECT_FALSE(gift.HasEnded());
    frames.Step(0.1);
    EXPECT_NE(gift.Result().result.find("2026-01-01T00:00:00Z"), std::string::npos) << "the frames' date counts";
}

TEST(LocalBackendTest, CarriesOutWhatWasAskedBeforeTheGameEnds)
{
    const TestFolder folder;
    const LocalBackendSettings settings{.databasePath = folder.File("players.db"), .contentFolder = k_testEconomy};
    Platform::FrameLoop frames;
    const auto signIn = [&](BackendClient& client) {
        const auto task = client.Call(LoginWithCustomIDRequest{"device"});
        while (!task.HasEnded())
            frames.Step(0); // waits for the backend's thread
        EXPECT_TRUE(task.IsCompleted());
    };
    {
        LocalBackend backend(settings, frames);
        BackendClient client(backend, frames);
        signIn(client);
        (void)client.Call(Gift());
    }
    LocalBackend backend(settings, frames);
    BackendClient client(backend, frames);
    signIn(client);
    const auto inventory = client.Call(GetUserInventoryRequest());
    while (!inventory.HasEnded())
        frames.Step(0);
    EXPECT_EQ(inventory.Result().virtualCurrency.at("SC"), 150);
}
