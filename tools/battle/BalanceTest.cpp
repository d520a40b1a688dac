#include "tools/battle/Balance.h"

#include <gtest/gtest.h>

namespace
{

// Decks may repeat a card. So few battles show only one that carries such a deck; ./run battle --balance tells more.
TEST(BalanceTest, NoCardWinsByItself)
{
    Arguments apprentices;
    apprentices.players[0].trophies = 1000;
    Arguments masters;
    masters.players[0].trophies = 5000;
    Balance amongApprentices(apprentices);
    Balance amongMasters(masters);
    for (const std::string& card : amongMasters.Cards())
        EXPECT_LT(amongApprentices.WinsAlone(card, 12) + amongMasters.WinsAlone(card, 12), 19) << card;
}

} // namespace
