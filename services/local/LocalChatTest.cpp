#include "services/local/LocalChat.h"

#include "platform/base/LogCapture.h"
#include "platform/base/WaitFor.h"
#include "services/local/PlayerTokens.h"
#include "services/local/TestFolder.h"

#include <gtest/gtest.h>

#include <csignal>
#include <map>
#include <sys/wait.h>
#include <unistd.h>

using namespace ZUB;

namespace
{

struct Chatter final : IChatListener
{
    Chatter(IChatService& chat, std::string name) : id(std::move(name)), client(chat.CreateClient(*this)) {}

    void OnChatStateChanged(ChatState newState) override { state = newState; }
    void OnPrivateMessage(const std::string& senderId, const std::string& text) override
    {
        heard += senderId + ": " + text + "\n";
    }
    void OnStatusUpdate(const std::string& playerId, int status, const std::optional<std::string>&) override
    {
        statuses[playerId] = status;
    }

    std::string id;
    ChatState state = ChatState::Disconnected;
    std::string heard;
    std::map<std::string, int> statuses;
    std::unique_ptr<IChatClient> client;
};

class LocalChatTest : public testing::Test
{
protected:
    void Enter(Chatter& chatter, const std::vector<std::string>& friends, int status = 2)
    {
        chatter.client->Connect({chatter.id, tokens->CreateChatToken(chatter.id, 1), status});
        chatter.client->AddFriends(friends);
    }
    static void Service(std::initializer_list<Chatter*> chatters, int times = 3)
    {
        for (; times > 0; --times)
            for (auto* chatter : chatters)
                chatter->client->Service();
    }

    const Platform::Log::Capture log;
    const TestFolder folder;
    const std::shared_ptr<PlayerTokens> tokens = std::make_shared<PlayerTokens>();
    // This path is longer than a socket's address can be.
    LocalChat chat{folder.File("of a player whose data lies deep in the house/" + std::string(100, 'x')), tokens};
    Chatter anna{chat, "anna"};
    Chatter bela{chat, "bela"};
};

} // namespace

TEST_F(LocalChatTest, FriendsSeeEachOtherAndTalk)
{
    Enter(anna, {"bela"});
    Enter(bela, {"anna"}, 6);
    Service({&anna, &bela});
    EXPECT_EQ(anna.state, ChatState::Connected);
    EXPECT_EQ(anna.statuses["bela"], 6);
    EXPECT_EQ(bela.statuses["anna"], 2);

    anna.client->SetStatus(6);
    anna.client->SendPrivateMessage("bela", "Hello");
    anna.client->SendPrivateMessage("../bela", "nobody's");
    Service({&bela}, 1);
    EXPECT_EQ(bela.heard, "anna: Hello\n");
    EXPECT_EQ(bela.statuses["anna"], 6);

    anna.client->Disconnect();
    Service({&anna, &bela}, 1);
    EXPECT_EQ(anna.state, ChatState::Disconnected);
    EXPECT_EQ(bela.statuses["anna"], 0);
}

TEST_F(LocalChatTest, OnlyTheBackendsTokensLetIn)
{
    const auto former = tokens->CreateChatToken("anna", 1);
    tokens->CreateChatToken("anna", 2);
    for (const auto& token : {std::string(), std::string("guessed"), tokens->CreateChatToken("bela", 3), former})
    {
        anna.client->Connect({"anna", token, 2});
        EXPECT_EQ(anna.client->State(), ChatState::Disconnected);
    }
}

TEST_F(LocalChatTest, AMessageThatFindsNoRoomWaits)
{
    Enter(anna, {"bela"});
    Enter(bela, {"anna"});
    std::string all;
    for (int i = 0; i < 90; ++i)
    {
        anna.client->SendPrivateMessage("bela", std::to_string(i));
        all += "anna: " + std::to_string(i) + "\n";
    }
    Chatter carl{chat, "carl"};
    Enter(carl, {"anna"});
    anna.client->SendPrivateMessage("carl", "You don't have to wait for Bela");
    Service({&carl});
    EXPECT_EQ(carl.heard, "anna: You don't have to wait for Bela\n");

    Service({&anna, &bela}, 100);
    EXPECT_EQ(bela.heard, all);
}

TEST_F(LocalChatTest, AKilledGameIsOfflineAndCanComeBack)
{
    for (int round = 0; round < 2; ++round)
    {
        int isReady[2];
        ASSERT_EQ(pipe(isReady), 0);
        const pid_t game = fork();
        if (game == 0)
        {
            Enter(anna, {"bela"});
            while (true)
            {
                anna.client->Service();
                if (write(isReady[1], "x", 1) != 1)
                    _exit(1);
                usleep(1000);
            }
        }
        close(isReady[1]);
        char byte = 0;
        ASSERT_EQ(read(isReady[0], &byte, 1), 1);

        if (round == 0)
            Enter(bela, {"anna"});
        Platform::WaitFor("Anna", [this] { return bela.statuses["anna"] != 0; }, [this] { Service({&bela}, 1); });
        EXPECT_EQ(bela.statuses["anna"], 2);

        kill(game, SIGKILL);
        waitpid(game, nullptr, 0);
        close(isReady[0]);
        Service({&bela}, 30); // as many calls as a client makes in three seconds
        EXPECT_EQ(bela.statuses["anna"], 0);
    }
}
