#include "tools/battle/Balance.h"

#include <gtest/gtest.h>

namespace
{

// A deck may hold the same card eight times. The few battles here only expose a card that nearly always wins;
// `./run battle --balance` tells more.
TEST(BalanceTest, NoCardWinsByItself)
{
    Balance balance({});
    const PlayerArguments apprentice{.trophies = 1000};
    const PlayerArguments master{.trophies = 5000};
    for (const std::string& card : balance.Cards())
        EXPECT_LT(balance.WinsAlone(card, apprentice, 12) + balance.WinsAlone(card, master, 12), 19) << card;
}

// A player who plays no cards and does the same thing all the time should lose to a decent opponent. The opponent's
// deck and move set are fixed, so that new content doesn't change the result.
TEST(BalanceTest, DullPlayDoesNotPay)
{
    constexpr int k_battles = 20;
    Balance balance({});
    PlayerArguments opponent;
    opponent.moveSet = "DefaultSet";
    opponent.deck = {"AxeKick",     "DynamicEntry", "EnergyBall", "Flurry",
                     "GroundPound", "LungePunch",   "PowerSmash", "SpinKick"};
    for (const std::string& moveSet : balance.MoveSets())
        for (const char* who : {"normal", "dash", "guard"})
        {
            PlayerArguments player;
            player.who = who;
            player.moveSet = moveSet;
            EXPECT_LE(balance.Wins(player, opponent, k_battles), k_battles * 6 / 10) << who << " with " << moveSet;
        }
}

} // namespace
