#include "simulation/StateHash.h"

#include "simulation/TestBattle.h"

#include <gtest/gtest.h>

namespace ZUB
{
namespace
{

// The bytes of a record that its state's hash doesn't notice.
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

// Whoever adds a field must add it to StateFields: only the padding behind single bytes may go unnoticed.
TEST(StateHashTest, CoversEveryField)
{
    constexpr int k_afterByte = 3;
    BattleState state;
    state.CoreState.Projectiles.resize(2);
    EXPECT_EQ(CountUnhashedBytes(state, state.CoreState.GlobalBattleState), k_afterByte);
    EXPECT_EQ(CountUnhashedBytes(state, state.CoreState.GameResult), 0);
    EXPECT_EQ(CountUnhashedBytes(state, state.CoreState.Battlers[1]), 2 * k_afterByte);
    EXPECT_EQ(CountUnhashedBytes(state, state.CoreState.Projectiles[1]), 2 * k_afterByte);
    EXPECT_EQ(CountUnhashedBytes(state, state.InputState), 0);
}

TEST(StateHashTest, ADifferenceHasAName)
{
    BattleState a;
    BattleState b;
    EXPECT_EQ(FirstDifference(a, b), "");
    EXPECT_EQ(StateHash(a), StateHash(b));

    b.CoreState.Battlers[1].Position.Value.y = 0.1f;
    b.InputState.Battlers[0].DeckSize = 3;
    EXPECT_EQ(FirstDifference(a, b), "CoreState.Battlers[1].Position.y = 0, but 0.1");
    b = a;
    b.CoreState.Projectiles.resize(1);
    EXPECT_EQ(FirstDifference(a, b), "CoreState.Projectiles.Count = 0, but 1");
}

} // namespace
} // namespace ZUB
