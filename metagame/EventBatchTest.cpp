#include "metagame/EventBatch.h"

#include "metagame/TestGame.h"

#include <gtest/gtest.h>

using namespace ZUB;
using Json = nlohmann::ordered_json;

namespace
{

class Listener : public Analytics
{
public:
    void ReportEvent(const std::string& playerId, const std::string& name, const std::string& json) override
    {
        reported.push_back(playerId + " " + name + " " + json);
    }
    void LogEvent(const std::string& name, const Json& parameters) override
    {
        logged.push_back(name + " " + parameters.dump());
    }

    std::vector<std::string> reported;
    std::vector<std::string> logged;
};

} // namespace

TEST(EventBatchTest, AFramesEventsLeaveTogether)
{
    TestGame game;
    for (int frame = 0; frame < 3; ++frame)
    {
        for (int i = 0; i < 20; ++i)
            WriteEvent(*game.scope, "tap", {{"index", i}});
        EXPECT_EQ(game.spy.requests.size(), frame);
        game.Pass(1.0 / 60);
    }
    game.Pass(0.1);
    const auto batches = game.spy.All<WriteEventsRequest>();
    ASSERT_EQ(batches.size(), 3) << "and frames without events send nothing";
    ASSERT_EQ(batches[0].events.size(), 20);
    const auto& last = batches[0].events.back();
    EXPECT_EQ(last.eventNamespace + " " + last.name + " " + last.payload, R"(custom tap {"index":19})");
}

TEST(EventBatchTest, EventsMayHaveNoFields)
{
    TestGame game;
    game.api->WriteEvent("tap", {});
    WriteEvent(*game.scope, "tap");
    game.Pass(0.1);
    const auto batches = game.spy.All<WriteEventsRequest>();
    for (const auto& event : batches.at(0).events)
        EXPECT_EQ(event.payload, "{}");
}

TEST(EventBatchTest, TooManyEventsInAFrameEndThemAll)
{
    TestGame game;
    for (int i = 0; i < 21; ++i)
        game.api->WriteEvent("tap");
    game.Pass(0.1);
    game.api->WriteEvent("tap");
    game.Pass(0.1);
    EXPECT_EQ(game.spy.requests.size(), 0);
    EXPECT_EQ(
        game.log.Texts(Platform::Log::Level::Error),
        std::vector<std::string>{"Too many events in the queue, might be a bug. Will disable events from now on."});
}

TEST(EventBatchTest, OtherServicesHearOfEventsAtOnceAndInTheirOwnForm)
{
    TestGame game;
    Listener listener;
    EventBatch events(game.client, listener);
    events.Write("done", {{"count", 7}, {"share", 1.5}, {"isFirst", true}, {"result", "Victory"}, {"counts", {1, 2}}});
    events.Write("open", Json::object());
    EXPECT_EQ(
        listener.reported.at(0),
        game.client.PlayerId() + R"( done {"count":7,"share":1.5,"isFirst":true,"result":"Victory","counts":[1,2]})");
    EXPECT_EQ(
        listener.logged,
        (std::vector<std::string>{
            R"(done {"count":7,"share":1.5,"isFirst":"True","result":"Victory","counts":"[1,2]"})", "open {}"}));

    BackendClient stranger(game.backend, game.frames);
    EventBatch unheard(stranger, listener);
    unheard.Write("open", Json::object());
    EXPECT_EQ(listener.logged.size(), 2) << "nothing is written before the sign-in";
}

TEST(EventBatchTest, RetriesAreReportedEverMoreRarely)
{
    TestGame game;
    game.connection.Refuse({BackendErrorCode::ServiceUnavailable, "closed"}, 1'000'000);
    game.api->ChangeName("Aiko").Forget();
    game.Pass(3200);
    std::vector<int> attempts;
    for (const auto& batch : game.spy.All<WriteEventsRequest>())
        for (const auto& event : batch.events)
        {
            const auto fields = Json::parse(event.payload);
            EXPECT_EQ(event.name + " " + fields["EventName"].get<std::string>(), "ApiRetry ChangeName");
            attempts.push_back(fields["Attempt"]);
        }
    ASSERT_EQ(attempts.size(), 24);
    EXPECT_EQ(std::vector(attempts.begin(), attempts.begin() + 7), (std::vector<int>{1, 2, 3, 4, 5, 10, 15}));
    EXPECT_EQ(attempts.back(), 100);
}
