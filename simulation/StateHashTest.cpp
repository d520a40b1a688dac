#include "simulation/StateHash.h"

#include "simulation/TestBattle.h"

#include <gtest/gtest.h>

namespace ZUB
{
namespace
{

// Counts the bytes of a record that can change without changing the hash of the state that holds it.
template <typename T>
int CountUnhashedBytes(const BattleState& state, T& record)
{
    const std::uint64_t before = StateHash(state);
    auto* bytes = reinterpret_cast<unsigned char*>(&record);
    int unhashed = 0;
    for (std::size_t i = 0; i < sizeof(T); ++i)
    {
        bytes[i] ^= 1;
        unhashed += StateHash(state) == before;
        bytes[i] ^= 1;
    }
    return unhashed;
}

// Fails if a new field is missing in StateFields. Only the padding after single bytes may be left out of the hash.
TEST(StateHashTest, CoversEveryField)
{
    constexpr int k_afterByte = 3;
    BattleState state;
    state.coreState.projectiles.resize(2);
    EXPECT_EQ(CountUnhashedBytes(state, state.coreState.globalBattleState), k_afterByte);
    EXPECT_EQ(CountUnhashedBytes(state, state.coreState.gameResult), 0);
    EXPECT_EQ(CountUnhashedBytes(state, state.coreState.battlers[1]), 2 * k_afterByte);
    EXPECT_EQ(CountUnhashedBytes(state, state.coreState.projectiles[1]), 2 * k_afterByte);
    EXPECT_EQ(CountUnhashedBytes(state, state.inputState), 0);
}

TEST(StateHashTest, ADifferenceHasAName)
{
    BattleState a;
    BattleState b;
    EXPECT_EQ(FirstDifference(a, b), "");
    EXPECT_EQ(StateHash(a), StateHash(b));

    b.coreState.battlers[1].position.value.y = 0.1f;
    b.inputState.battlers[0].deckSize = 3;
    EXPECT_EQ(FirstDifference(a, b), "CoreState.Battlers[1].Position.y = 0, but 0.1");
    b = a;
    b.coreState.projectiles.resize(1);
    EXPECT_EQ(FirstDifference(a, b), "CoreState.Projectiles.Count = 0, but 1");
}

} // namespace
} // namespace ZUB
