#include "services/BackendClient.h"

#include "platform/frame/FrameLoop.h"
#include "services/FaultyBackend.h"

#include <gtest/gtest.h>

#include <thread>

using namespace ZUB;

namespace
{

constexpr double k_frame = 1.0 / 60;

// Accepts every sign-in, and counts the requests of each player.
class CountingBackend : public IBackend
{
public:
    void Handle(const std::string& ticket, BackendRequest request, Reply reply) override
    {
        ++requests[ticket];
        if (const auto* signIn = std::get_if<LoginWithCustomIDRequest>(&request))
            reply(SignInAnswer{signIn->customId, {"entity", "player"}, "ticket of " + signIn->customId});
        else
            reply(AddFriendRequest::Answer{true});
    }

    std::map<std::string, int> requests;
};

class BackendClientTest : public testing::Test
{
protected:
    void Pass(double seconds)
    {
        for (double passed = 0; passed < seconds; passed += k_frame)
            frames.Step(k_frame);
    }

    static int ErrorCode(const auto& task)
    {
        try
        {
            (void)task.Result();
        }
        catch (const BackendException& exception)
        {
            return exception.Error().code;
        }
        return 0;
    }

    Platform::FrameLoop frames;
    CountingBackend backend;
    FaultyBackend connection{backend, frames};
    BackendClient client{connection, frames};
};

} // namespace

TEST_F(BackendClientTest, AnswersInALaterFrame)
{
    const auto task = client.Call(AddFriendRequest{"friend"});
    EXPECT_FALSE(task.HasEnded());
    frames.Step(k_frame);
    EXPECT_TRUE(task.Result().created);
}

TEST_F(BackendClientTest, TakesAnswersFromOtherThreads)
{
    struct ThreadedBackend : IBackend
    {
        void Handle(const std::string&, BackendRequest, Reply reply) override
        {
            std::thread([reply = std::move(reply)] { reply(Done()); }).join();
        }
    } threaded;
    BackendClient other(threaded, frames);
    const auto task = other.Call(UpdateAvatarUrlRequest{"https://example.com/a.png"});
    EXPECT_FALSE(task.HasEnded());
    frames.Step(k_frame);
    EXPECT_TRUE(task.IsCompleted());
}

TEST_F(BackendClientTest, EachClientHasItsOwnSignIn)
{
    BackendClient other(backend, frames);
    const auto first = client.Call(LoginWithCustomIDRequest{"Ada"});
    const auto second = other.Call(LoginWithCustomIDRequest{"Ben"});
    EXPECT_FALSE(client.IsSignedIn());
    frames.Step(k_frame);
    EXPECT_EQ(client.PlayerId(), "Ada");
    EXPECT_EQ(other.PlayerId(), "Ben");

    (void)other.Call(AddFriendRequest{"Ada"});
    EXPECT_EQ(backend.requests["ticket of Ben"], 1);
    EXPECT_EQ(backend.requests["ticket of Ada"], 0);
}

TEST_F(BackendClientTest, ARequestWithoutAnAnswerFailsAfterFifteenSeconds)
{
    connection.Ignore();
    const auto ignored = client.Call(AddFriendRequest{"friend"});
    connection.LoseAnswers();
    const auto lost = client.Call(AddFriendRequest{"friend"});
    Pass(14.9);
    EXPECT_FALSE(ignored.HasEnded());
    Pass(0.2);
    EXPECT_EQ(ErrorCode(ignored), 2);
    EXPECT_EQ(ErrorCode(lost), 2);
    EXPECT_EQ(backend.requests[""], 1) << "the lost answer's request took effect, the ignored one didn't";
}

TEST_F(BackendClientTest, FaultsEndAfterTheirCount)
{
    connection.Refuse({1123, "busy"}, 2);
    std::vector<int> codes;
    for (int i = 0; i < 3; ++i)
    {
        const auto task = client.Call(AddFriendRequest{"friend"});
        frames.Step(k_frame);
        codes.push_back(ErrorCode(task));
    }
    EXPECT_EQ(codes, (std::vector{1123, 1123, 0}));
}

TEST_F(BackendClientTest, ALateAnswerIsDropped)
{
    connection.Delay(20);
    const auto task = client.Call(LoginWithCustomIDRequest{"Ada"});
    Pass(16);
    EXPECT_EQ(ErrorCode(task), 2);
    Pass(5);
    EXPECT_FALSE(client.IsSignedIn());
}

TEST_F(BackendClientTest, EndsWaitingWhenCancelledOrClosed)
{
    Platform::CancellationSource source;
    const auto cancelled = client.Call(AddFriendRequest{"friend"}, source.Token());
    source.Cancel();
    EXPECT_TRUE(cancelled.IsCancelled());

    auto other = std::make_unique<BackendClient>(backend, frames);
    const auto abandoned = other->Call(AddFriendRequest{"friend"});
    other.reset();
    EXPECT_TRUE(abandoned.IsCancelled());
    frames.Step(k_frame); // delivers the late answers
}
