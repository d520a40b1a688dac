#include "framework/screens/FriendsSystemModel.h"
#include "framework/screens/ScreenStackModel.h"
#include "metagame/FriendsSystemNodeGroup.h"
#include "metagame/OnlineStatusProvider.h"
#include "platform/frame/FrameLoop.h"
#include "propagator/NodeGraph.h"
#include "services/BackendClient.h"
#include "services/local/LocalBackend.h"
#include "services/local/LocalChat.h"
#include "tools/bench/Benches.h"
#include "tools/bench/Harness.h"
#include "tools/bench/Sandbox.h"

using namespace ZUB;

namespace
{

constexpr int k_friends = 100;
constexpr double k_frame = 1.0 / 60;

// Half of the friends are online. Nobody sends messages.
struct Friends
{
    struct Friend final : IChatListener
    {
        void OnChatStateChanged(ChatState) override {}
        void OnPrivateMessage(const std::string&, const std::string&) override {}
        void OnStatusUpdate(const std::string&, int, const std::optional<std::string>&) override {}

        std::unique_ptr<IChatClient> client;
    };

    explicit Friends(const std::string& folder) : chat(folder, tokens)
    {
        SignIn("player");
        const std::string player = client.PlayerId();
        for (int i = 0; i < k_friends; ++i)
        {
            SignIn("friend " + std::to_string(i));
            Await(client.Call(AddFriendRequest{player}));
            if (i % 2 == 1)
                continue;
            friends.push_back(std::make_unique<Friend>());
            friends.back()->client = chat.CreateClient(*friends.back());
            friends.back()->client->Connect({client.PlayerId(), tokens->CreateChatToken(client.PlayerId(), 1), 2});
            friends.back()->client->AddFriends({player});
        }
        SignIn("player");
    }

    void SignIn(const std::string& device) { Await(client.Call(LoginWithCustomIDRequest{device})); }

    template <typename T>
    void Await(const Platform::Task<T>& task)
    {
        while (!task.HasEnded())
            frames.Step(0);
        Bench::Check(task.IsCompleted(), "the backend agrees");
    }

    void Service()
    {
        for (const auto& other : friends)
            other->client->Service();
    }

    Platform::FrameLoop frames;
    std::shared_ptr<PlayerTokens> tokens = std::make_shared<PlayerTokens>();
    LocalBackend backend{{.databasePath = ":memory:", .tokens = tokens, .hasThread = false}, frames};
    BackendClient client{backend, frames};
    LocalChat chat;
    std::vector<std::unique_ptr<Friend>> friends;
};

} // namespace

void Bench::Friendship()
{
    Heading("Friends");
    const Sandbox sandbox;
    Friends others(sandbox.path);
    Propagator::NodeGraph graph;
    const Propagator::PriorityInterval interval(1000, 9000);
    FriendsSystemModel model(graph, interval);
    ScreenStackModel screens(graph, interval);
    const OnlineStatusProvider status;
    FriendsSystemNodeGroup system(graph, interval, others.frames, model, screens, status, others.client, others.chat);

    const auto pass = [&] {
        others.frames.Step(k_frame);
        graph.Propagate(true);
    };
    for (int frame = 0; frame < 600; ++frame)
    {
        pass();
        others.Service();
    }
    int online = 0;
    for (const auto& id : system.Friends()->GetSilently())
        online += system.GetFriendStatus(id).status == 2;
    Check(online == k_friends / 2, "the friends who are there are seen");

    const auto time = TimeSpread(pass, 6000);
    Row("a frame with 100 friends who do nothing, 99 of 100 are faster", time.slowest / 1e3, "us", 100);
    system.Dispose();
}
