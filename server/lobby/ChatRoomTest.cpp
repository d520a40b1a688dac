#include "server/lobby/ChatRoom.h"

#include <gmock/gmock.h>

using namespace ZUB;

namespace
{

class ChatRoomTest : public testing::Test
{
protected:
    static ChatCall From(const std::string& player, const std::string& friendId)
    {
        return {.playerId = player, .connection = "first", .turn = 1, .status = 2, .friends = {{friendId, 0}}};
    }
    ChatNews Tell(const ChatCall& call)
    {
        room.Take(call, addedFriends[call.playerId], now);
        return room.News(call, now).value_or(ChatNews());
    }
    static std::string Heard(const ChatNews& news)
    {
        std::string all;
        for (const auto& text : news.texts)
            all += text.player + ": " + text.text + "\n";
        return all;
    }

    double now = 100;
    std::map<std::string, std::set<std::string>> addedFriends{{"bela", {"anna"}}};
    std::string delivered;
    ChatRoom room{[this](const std::string& sender, const std::string& receiver, const std::string& text) {
        delivered += sender + " to " + receiver + ": " + text + "\n";
    }};
    ChatCall anna = From("anna", "bela");
    ChatCall bela = From("bela", "anna");
};

TEST_F(ChatRoomTest, WhatGotLostIsToldAgainAndHeardOnce)
{
    Tell(bela);
    anna.texts = {{1, "bela", "Hello"}};
    EXPECT_EQ(Tell(anna).heard, 1);
    anna.texts.push_back({2, "bela", "Are you there?"});
    Tell(anna); // sends the first text again, as if its acknowledgement had been lost
    EXPECT_EQ(delivered, "anna to bela: Hello\nanna to bela: Are you there?\n");

    const std::string both = "anna: Hello\nanna: Are you there?\n";
    EXPECT_EQ(Heard(Tell(bela)), both);
    EXPECT_EQ(Heard(Tell(bela)), both);
    bela.heard = 2;
    EXPECT_EQ(Heard(Tell(bela)), "");

    // The server has forgotten the clients by now, but the sequence numbers continue.
    now += 100;
    Tell(bela);
    anna.texts = {{3, "bela", "Again"}};
    Tell(anna);
    EXPECT_EQ(Heard(Tell(bela)), "anna: Again\n");
}

TEST_F(ChatRoomTest, OnlyFriendsSeeWhoIsThere)
{
    Tell(anna);
    EXPECT_EQ(Tell(bela).statuses["anna"], 2);
    ChatCall stranger = From("cleo", "anna");
    EXPECT_EQ(Tell(stranger).statuses.size(), 0);

    bela.friends["anna"] = 2;
    now += 4; // seconds without a call from Anna
    EXPECT_EQ(Tell(bela).statuses.at("anna"), 0);
}

TEST_F(ChatRoomTest, StrangersLeaveRoomForFriends)
{
    bela.friends["cleo"] = 0; // Cleo has added Bela
    Tell(bela);
    ChatCall stranger = From("cleo", "bela");
    for (int i = 1; i <= 200; ++i)
        stranger.texts.push_back({i, "bela", "Hello"});
    Tell(stranger);
    anna.texts = {{1, "bela", "Hello"}};
    Tell(anna);
    EXPECT_THAT(Heard(Tell(bela)), testing::EndsWith("anna: Hello\n"));
}

TEST_F(ChatRoomTest, ThereIsAlwaysANextNumber)
{
    bela.heard = std::numeric_limits<std::int64_t>::max();
    Tell(bela);
    anna.texts = {{1, "bela", "Hello"}};
    Tell(anna);
    bela.heard = 0;
    EXPECT_EQ(Heard(Tell(bela)), "anna: Hello\n");
}

TEST_F(ChatRoomTest, AnOldConnectionCantEndTheNewOne)
{
    Tell(bela);
    ChatCall leaving = anna;
    leaving.isLeaving = true;
    anna.connection = "second";
    Tell(anna);
    Tell(leaving);
    EXPECT_EQ(Tell(bela).statuses["anna"], 2);
}

} // namespace
