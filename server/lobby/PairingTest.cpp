#include "server/lobby/Pairing.h"

#include "server/relay/RelayedBattle.h"

#include <gmock/gmock.h>

#include <set>

using namespace ZUB;

namespace
{

// Simulates clients that look for a battle and ask for its status once a second.
class PairingTest : public testing::Test
{
protected:
    void Look(const std::string& player, int trophies, const std::string& content = "a")
    {
        PlayerProperties properties{.name = player, .trophies = trophies};
        tickets[player] = pairing.Look({player, content, std::move(properties)}, now);
    }
    void Pass(int seconds)
    {
        for (; seconds > 0; --seconds, ++now)
            for (const auto& [player, ticket] : tickets)
                if (const auto status = pairing.Ask(player, ticket, now))
                    statuses[player] = *status;
    }
    // Calls off the last battle, because these players never joined it.
    void BackOut(const std::set<std::string>& players)
    {
        battle.hasBackedOut = {
            players.contains(battle.settings.playerIds[0]), players.contains(battle.settings.playerIds[1])};
        pairing.CallOff(battle, now);
    }

    double now = 100;
    std::vector<std::string> battles;
    RelayedBattle battle; // the last one that was started
    Pairing pairing{[this](const std::array<Fighter, 2>& fighters, bool) {
        battles.push_back(fighters[0].playerId + " - " + fighters[1].playerId);
        battle.settings.playerIds = {fighters[0].playerId, fighters[1].playerId};
        return ++battle.id;
    }};
    std::map<std::string, std::string> tickets;
    std::map<std::string, AssignmentStatus> statuses;
};

TEST_F(PairingTest, EqualsFightAtOnce)
{
    Look("anna", 300);
    Look("bela", 3000);
    Pass(1);
    EXPECT_TRUE(battles.empty());
    Look("cleo", 320);
    Pass(2);
    EXPECT_THAT(battles, testing::ElementsAre("cleo - anna"));
    EXPECT_EQ(statuses["anna"], AssignmentStatus::Found);
    EXPECT_EQ(statuses["cleo"], AssignmentStatus::Found);
    EXPECT_EQ(statuses["bela"], AssignmentStatus::InProgress);
}

TEST_F(PairingTest, AfterFiveSecondsAnybodyWillDo)
{
    Look("anna", 300);
    Look("bela", 3000);
    Look("cleo", 1000);
    Pass(5);
    EXPECT_TRUE(battles.empty());
    Pass(1);
    EXPECT_THAT(battles, testing::ElementsAre("cleo - anna"));
}

TEST_F(PairingTest, WhoeverIsAloneHearsItAfterFifteenSeconds)
{
    Look("anna", 300);
    Look("bela", 300, "another game's");
    Pass(15);
    EXPECT_EQ(statuses["anna"], AssignmentStatus::InProgress);
    Pass(1);
    EXPECT_EQ(statuses["anna"], AssignmentStatus::Timeout);
    Look("cleo", 300);
    Pass(3);
    EXPECT_TRUE(battles.empty());
}

TEST_F(PairingTest, WhoeverHasGoneFightsNobody)
{
    Look("cancelled", 300);
    pairing.Cancel("cancelled", tickets["cancelled"]);
    Look("killed", 300);
    tickets.clear();
    now += 3;
    Look("anna", 300);
    Pass(10);
    EXPECT_TRUE(battles.empty());
}

TEST_F(PairingTest, WhoeverBacksOutLosesHisPlaceAndNobodyElse)
{
    Look("anna", 300);
    Pass(3);
    Look("joker", 300);
    Pass(1);
    ASSERT_THAT(battles, testing::ElementsAre("joker - anna"));
    BackOut({"joker"});
    Look("joker", 300);
    Look("anna", 300); // Anna already knew of the match, so her client starts a new search
    Pass(1);
    Look("bela", 3000);
    Pass(2);
    EXPECT_THAT(battles, testing::ElementsAre("joker - anna", "bela - anna")) << "she has waited for five seconds";

    // Joker backs out of every battle, and looks for another one at once.
    battles.clear();
    tickets.erase("anna");
    tickets.erase("bela");
    std::vector<double> found;
    for (const double end = now + 600; now < end;)
    {
        Look("joker", 300);
        Look("cleo", 300);
        Pass(1);
        if (battles.size() > found.size())
        {
            found.push_back(now);
            BackOut({"joker"});
        }
    }
    EXPECT_THAT(found, testing::SizeIs(testing::Le(6)));
}

TEST_F(PairingTest, OpponentsWhoNeverJoinDontProlongTheSearch)
{
    Look("anna", 300);
    for (const auto* joker : {"joker", "another", "a third", "a fourth"})
    {
        Look(joker, 300);
        Pass(4);
        BackOut({joker});
        tickets.erase(joker);
    }
    Pass(1);
    EXPECT_THAT(battles, testing::SizeIs(4));
    EXPECT_EQ(statuses["anna"], AssignmentStatus::Timeout);
}

TEST_F(PairingTest, APlayerHasOneTicket)
{
    Look("anna", 300);
    const auto former = tickets["anna"];
    Look("anna", 300);
    EXPECT_FALSE(pairing.Ask("anna", former, now));
    EXPECT_FALSE(pairing.Ask("bela", tickets["anna"], now)); // only Anna can use her ticket
    Pass(3);
    EXPECT_TRUE(battles.empty());
}

TEST_F(PairingTest, FriendsFightUnlessTheirGamesDiffer)
{
    Look("bela", 300);
    for (const auto* content : {"a", "b"})
    {
        const auto ticket = pairing.Fight({Fighter{"anna", "a", {}}, Fighter{"bela", content, {}}}, now);
        EXPECT_EQ(
            pairing.Ask("anna", ticket, now), *content == 'a' ? AssignmentStatus::Found : AssignmentStatus::Failed);
    }
    EXPECT_THAT(battles, testing::ElementsAre("anna - bela"));
    EXPECT_FALSE(pairing.Ask("bela", tickets["bela"], now)); // the battle with his friend has ended his search
}

} // namespace
