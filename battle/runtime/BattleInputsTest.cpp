#include "battle/runtime/CircularPlayerInputs.h"
#include "battle/runtime/ClientServerPlayerInputs.h"
#include "battle/runtime/PlayerInputs.h"

#include <gtest/gtest.h>

namespace ZUB
{
namespace
{

std::string Refusal(auto&& write)
{
    try
    {
        write();
    }
    catch (const std::invalid_argument& refusal)
    {
        return refusal.what();
    }
    return "";
}

TEST(BattleInputsTest, RepeatsTheLastInputWhereNoneIsKnown)
{
    const BattleInputs inputs({{6, -1, -1}, {}});
    EXPECT_EQ(inputs.GetInput(0, 0), 6);
    EXPECT_EQ(inputs.GetInput(2, 0), 6);
    EXPECT_EQ(inputs.GetInput(99, 0), 6);
    EXPECT_EQ(inputs.GetInput(0, 1), 0) << "who has never done anything is idle";
    EXPECT_EQ(inputs.GetInput(-1, 0), k_noInput);
    EXPECT_EQ(inputs.GetInput(0, 2), k_noInput);
    EXPECT_EQ(inputs.GetFirstUnconfirmedIndex(), 0);
}

TEST(BattleInputsTest, RingKeepsTheLastSecond)
{
    CircularBattleInputs inputs(2);
    CircularPlayerInputs& player = *inputs.GetPlayerInputs(1);
    for (int i = 0; i < 70; i++)
        player.SetInput(i, i % 23);
    EXPECT_EQ(player.GetInput(10), 10);
    EXPECT_EQ(player.GetInput(69), 0);
    EXPECT_EQ(player.GetInput(9), k_noInput);
    EXPECT_EQ(inputs.GetInput(9, 1), 0);
    EXPECT_EQ(inputs.GetInput(70, 1), 0);
    EXPECT_EQ(inputs.GetFirstUnconfirmedIndex(), 0) << "the other player's";
    EXPECT_EQ(inputs.GetPlayerInputs(2), nullptr);
}

TEST(BattleInputsTest, TakesInputsInOrderOnly)
{
    PlayerInputs growing({1, 2});
    CircularPlayerInputs ring;
    ring.SetInput(0, 1);
    ring.SetInput(1, 2);
    ClientServerPlayerInputs online({1, 2});
    const std::string expecting = "Invalid input index 3. Expecting input index: 2";
    EXPECT_EQ(Refusal([&] { growing.SetInput(3, 0); }), expecting);
    EXPECT_EQ(Refusal([&] { ring.SetInput(3, 0); }), expecting);
    EXPECT_EQ(Refusal([&] { online.SetInput(3, 0); }), "Invalid input index 3. Current input count: 2");
    EXPECT_EQ(growing.InputCount() + ring.InputCount() + online.InputCount(), 6);
}

TEST(BattleInputsTest, ServerHasTheLastWord)
{
    ClientServerBattleInputs inputs;
    ClientServerPlayerInputs& local = *inputs.GetPlayerInputs(0);
    ClientServerPlayerInputs& remote = *inputs.GetPlayerInputs(1);
    for (int i = 0; i < 10; i++)
        local.SetInput(i, 1);
    for (int i = 0; i < 4; i++)
        local.SetRemoteInput(i, 1);
    for (int i = 0; i < 7; i++)
        remote.SetRemoteInput(i, 2);
    EXPECT_EQ(inputs.GetFirstUnconfirmedIndex(), 4);

    local.SetRemoteInput(4, 6);
    EXPECT_EQ(local.GetInput(4), 6) << "not what the client had written";
    EXPECT_EQ(local.ServerInputCount(), 5);
    EXPECT_EQ(local.InputCount(), 10);

    local.SetRemoteInput(2, 1);
    EXPECT_EQ(local.ServerInputCount(), 5);
    EXPECT_EQ(Refusal([&] { local.SetRemoteInput(2, 5); }), "Conflict between new input 5 and old input 1 at index 2");
    EXPECT_EQ(local.GetInput(2), 1);
    EXPECT_EQ(
        Refusal([&] { local.SetRemoteInput(6, 0); }), "Invalid remote input index 6. Current remote input count: 10");
}

} // namespace
} // namespace ZUB
