#include "metagame/AuthenticationWrapper.h"
#include "metagame/MatchmakerUtils.h"
#include "platform/base/LogCapture.h"
#include "platform/frame/FrameLoop.h"
#include "services/local/NoMatchmaking.h"

#include <gtest/gtest.h>

using namespace ZUB;

namespace
{

template <typename T>
Platform::Task<T> Fail(const char* message)
{
    return Platform::Task<T>::FromException(std::make_exception_ptr(MatchmakingError(message)));
}

struct FakeMatchmaking final : IMatchmaking
{
    Platform::Task<> SignInAnonymously() override
    {
        ++signIns;
        return isLost ? Fail<void>("lost") : Platform::Task<>();
    }
    bool IsSignedIn() const override { return signIns > refusedSignIns; }
    std::string PlayerId() const override { return "player"; }
    void SignOut() override {}

    Platform::Task<std::vector<RegionQuality>> MeasureRegions(std::vector<std::string>) override
    {
        return isLost ? Fail<std::vector<RegionQuality>>("lost")
                      : Platform::Task<std::vector<RegionQuality>>::FromResult({{"here", 0, 12}});
    }
    Platform::Task<std::string> CreateTicket(MatchmakingTicket newTicket) override
    {
        ticket = std::move(newTicket);
        return Platform::Task<std::string>::FromResult("T");
    }
    Platform::Task<std::optional<ServerAssignment>> GetTicket(std::string) override
    {
        ++polls;
        return polls <= silentPolls ? Platform::Task<std::optional<ServerAssignment>>::FromResult(std::nullopt)
                                    : Platform::Task<std::optional<ServerAssignment>>::FromResult(assignment);
    }
    Platform::Task<> DeleteTicket(std::string ticketId) override
    {
        deleted += ticketId;
        return {};
    }

    bool isLost = false;
    int signIns = 0;
    int refusedSignIns = 0;
    std::optional<MatchmakingTicket> ticket;
    int polls = 0;
    int silentPolls = 0;
    ServerAssignment assignment;
    std::string deleted;
};

struct MatchmakerTest : testing::Test
{
    void Pass(double seconds)
    {
        for (double passed = 0; passed < seconds; passed += 0.1)
            frames.Step(0.1);
    }

    Platform::Log::Capture log;
    Platform::FrameLoop frames;
    FakeMatchmaking service;
    AuthenticationWrapper authentication{service, frames};
    MatchmakerUtils matchmaker{service, frames};
    Platform::CancellationSource cancel;
};

TEST_F(MatchmakerTest, SignsInOnceForTheWholeGame)
{
    service.refusedSignIns = 2;
    const auto first = authentication.DoAuth(5);
    const auto second = authentication.DoAuth(5); // waits for the first sign-in
    Pass(1.5);
    EXPECT_FALSE(second.HasEnded());
    Pass(1);
    EXPECT_EQ(first.Result(), AuthState::Authenticated);
    EXPECT_EQ(second.Result(), AuthState::Authenticated);
    EXPECT_EQ(authentication.DoAuth(5).Result(), AuthState::Authenticated);
    EXPECT_EQ(service.signIns, 3);
}

TEST_F(MatchmakerTest, GivesUpSigningIn)
{
    service.refusedSignIns = 100;
    const auto refused = authentication.DoAuth(5);
    Pass(5.5);
    EXPECT_EQ(refused.Result(), AuthState::TimedOut);
    EXPECT_EQ(service.signIns, 5);

    service.isLost = true;
    const auto lost = authentication.DoAuth(5);
    const auto waiting = authentication.DoAuth(5);
    Pass(0.5);
    EXPECT_FALSE(waiting.HasEnded()) << "an error of one try isn't the end";
    Pass(1);
    EXPECT_EQ(lost.Result(), AuthState::TimedOut);
    EXPECT_EQ(waiting.Result(), AuthState::TimedOut);
    EXPECT_EQ(service.signIns, 6);
}

TEST_F(MatchmakerTest, ASignInEndsWithTheGame)
{
    service.refusedSignIns = 100;
    const auto signIn = authentication.DoAuth(5);
    authentication.Dispose();
    EXPECT_TRUE(signIn.IsCancelled());
}

TEST_F(MatchmakerTest, EveryAssignmentIsAResult)
{
    using enum MatchmakerPollingResult;
    const struct
    {
        ServerAssignment assignment;
        MatchmakerPollingResult result;
        std::string ip;
        std::string message;
    } cases[] = {
        {{AssignmentStatus::Found, "10.0.0.1", 9000, "go"}, Success, "10.0.0.1", "go"},
        {{AssignmentStatus::Found, "10.0.0.1", {}, "go"}, MatchAssignmentError, "", "Port missing? - \n-go"},
        {{AssignmentStatus::Timeout, "", {}, "alone"}, MatchAssignmentError, "", "Ticket: T - Timeout - alone"},
        {{AssignmentStatus::Failed, "", {}, "full"}, MatchAssignmentError, "", "Ticket: T - Failed - full"},
    };
    for (const auto& expected : cases)
    {
        service.assignment = expected.assignment;
        service.polls = 0;
        service.silentPolls = 2;
        const auto match = matchmaker.Matchmake({"a", "b"}, 320, cancel.Token());
        Pass(2.5);
        const auto& result = match.Result();
        EXPECT_EQ(result.result, expected.result);
        EXPECT_EQ(result.ip, expected.ip);
        EXPECT_EQ(result.resultMessage, expected.message);
        EXPECT_EQ(service.polls, 3);
    }
    ASSERT_EQ(service.ticket->players.size(), 2);
    EXPECT_EQ(service.ticket->players[1].id, "b");
    EXPECT_EQ(service.ticket->players[1].trophies, 320);
    EXPECT_EQ(service.ticket->players[1].regions.size(), 1);
}

TEST_F(MatchmakerTest, NobodyIsMatchedWithAPlayerWhoHasCancelled)
{
    const auto match = matchmaker.Matchmake({"a"}, 0, cancel.Token());
    Pass(0.3);
    cancel.Cancel();
    Pass(0.1);
    EXPECT_EQ(match.Result().result, MatchmakerPollingResult::TicketCancellationError);
    EXPECT_EQ(service.deleted, "T");
}

TEST_F(MatchmakerTest, WithoutAServerThereIsAResultAtOnce)
{
    service.isLost = true;
    EXPECT_EQ(matchmaker.Matchmake({"a"}, 0, {}).Result().result, MatchmakerPollingResult::TicketCreationError);

    NoMatchmaking none;
    EXPECT_EQ(AuthenticationWrapper(none, frames).DoAuth(5).Result(), AuthState::Authenticated);
    EXPECT_EQ(
        MatchmakerUtils(none, frames).Matchmake({"a"}, 0, {}).Result().result,
        MatchmakerPollingResult::TicketCreationError);
}

} // namespace
