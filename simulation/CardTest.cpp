#include "simulation/CardHand.h"
#include "simulation/TestBattle.h"

#include <gmock/gmock.h>

#include <set>

namespace ZUB
{
namespace
{

using enum GameInputActions;

BattlerInputState DealInOrder(int cards)
{
    BattlerData battler;
    battler.deck.resize(cards);
    BattlerInputState input;
    CardHand::Deal(input, battler, true);
    return input;
}

TEST(CardHandTest, APlayedCardIsReplacedFromThePile)
{
    BattlerInputState input = DealInOrder(24);
    CardHand::Discard(input, 2);
    EXPECT_EQ(input.cards[2], 23);
    EXPECT_EQ(input.cards[23], 2);
    EXPECT_EQ(input.deckSize, 19);

    for (int i = 0; i < 19; ++i)
        CardHand::Discard(input, 0);
    EXPECT_EQ(input.deckSize, 0);
    CardHand::Discard(input, 0);
    EXPECT_EQ(input.deckSize, 19); // reshuffled: all cards but the hand
}

// Whatever the deck's size and the order of plays, no card may get lost or duplicated.
TEST(CardHandTest, CardsAreOnlyEverMoved)
{
    TestContent::Random random{99};
    for (int cards = 1; cards <= 30; ++cards)
    {
        BattlerInputState input = DealInOrder(cards);
        input.randomGenerator = random.state;
        for (int i = 0; i < 300; ++i)
        {
            const int slot = random.Below(std::min(4, cards));
            if (random.Below(2) == 0)
                CardHand::Discard(input, slot);
            else
                CardHand::Enqueue(input, slot);
            if (random.Below(5) == 0)
                input.superLength = 0;

            const std::set<int> all(input.cards.items.begin(), input.cards.items.begin() + input.cards.length);
            ASSERT_EQ(static_cast<int>(all.size()), cards);
            ASSERT_LE(input.deckSize, std::max(0, cards - 4 - input.superLength));
        }
    }
}

// Battler 0 has full stamina and holds the deck's cards 0 to 3, in this order. Each card's final stance is the next
// card's initial stance.
class SuperTest : public testing::Test
{
protected:
    SuperTest() : battle(FixedOrder())
    {
        battle.StartFight(2.5f);
        battle.EditBattler(0, [](BattlerCoreState& battler) { battler.stamina.value = 1800; });
        battle.Run(1);
    }

    static TestContent::Settings FixedOrder()
    {
        TestContent::Settings settings;
        settings.isFixedDeckOrder = true;
        return settings;
    }

    std::vector<int> Queue() const
    {
        std::vector<int> cards;
        const BattlerInputState& input = battle.Input(0);
        for (int k = 0; k < input.superLength; ++k)
            cards.push_back(input.cards[input.cards.length - 1 - k] % 8);
        return cards;
    }

    // The states that battler 0 enters until the phase ends.
    std::vector<int> StatesDuring(TickType phase)
    {
        std::vector<int> states;
        for (; battle.Phase() == phase; battle.Run(1))
            if (const auto& state = battle.Battler(0).state; state.currentTick == 1 && state.partialTick == 0)
                states.push_back(state.stateId);
        return states;
    }

    TestBattle battle;
};

TEST_F(SuperTest, APairPlaysItsActivationAndThenItsCinematic)
{
    battle.Press(0, Super01);
    battle.Run(1);
    EXPECT_EQ(battle.Phase(), TickType::SuperActivation);
    EXPECT_EQ(battle.Battler(0).state.stateId, TestContent::Activation);
    EXPECT_EQ(battle.Battler(0).stamina.value, 1800 - 2 * 90 + 1);
    EXPECT_THAT(Queue(), testing::ElementsAre(0, 1));
    EXPECT_EQ(battle.Input(0).cards[0] % 8, 7);
    EXPECT_EQ(battle.Input(0).cards[1] % 8, 6);

    ASSERT_TRUE(battle.RunUntil(TickType::SuperHitPause, 50));
    const int pauseStart = battle.Tick();
    ASSERT_TRUE(battle.RunUntil(TickType::SuperTime, 50));
    EXPECT_EQ(battle.Tick() - pauseStart, 30);

    // Card 1 is the last card of this super, and has a pre-finisher.
    EXPECT_THAT(
        StatesDuring(TickType::SuperTime),
        testing::ElementsAre(TestContent::Starter, TestContent::PreFinisher, TestContent::Finisher));
    EXPECT_EQ(battle.Phase(), TickType::Normal);
    EXPECT_EQ(battle.Battler(1).health.value, 3000 - 100 - 33 - 275); // at level 1, card 1 deals 10% more
}

TEST_F(SuperTest, CardsJoinThatStartWhereTheNewestEnds)
{
    battle.Press(0, Super01);
    battle.inputs->Set(0, battle.Tick() + 1, Card3); // its initial stance doesn't match card 1's final stance
    battle.inputs->Set(0, battle.Tick() + 5, Card2);
    battle.Run(5);
    EXPECT_THAT(Queue(), testing::ElementsAre(0, 1));
    EXPECT_TRUE(battle.Input(0).playableInput.Has(static_cast<int>(Card2)));
    EXPECT_FALSE(battle.Input(0).playableInput.Has(static_cast<int>(Card3)));
    battle.Run(1);
    // Now that card 2 is in the queue, card 3 fits too. Its buffered press takes effect one tick later.
    EXPECT_THAT(Queue(), testing::ElementsAre(0, 1, 2));
    battle.Run(1);
    EXPECT_THAT(Queue(), testing::ElementsAre(0, 1, 2, 3));

    ASSERT_TRUE(battle.RunUntil(TickType::SuperTime, 100));
    EXPECT_THAT(
        StatesDuring(TickType::SuperTime),
        testing::ElementsAre(TestContent::Starter, TestContent::Linker, TestContent::Linker, TestContent::Finisher));
}

TEST_F(SuperTest, OnlyOneSuperStartsInATick)
{
    battle.EditBattler(1, [](BattlerCoreState& battler) { battler.stamina.value = 1800; });
    battle.Run(1);
    battle.Press(0, Super12);
    battle.Press(1, Super01);
    battle.Run(1);
    EXPECT_EQ(battle.Core().globalBattleState.superTimeSourceId, 0);
    EXPECT_EQ(battle.Input(1).superLength, 0);
    battle.Run(200);
    EXPECT_EQ(battle.Battler(1).statistics.superExecuted, 0);
}

TEST_F(SuperTest, OfTwoCinematicsInOneTickTheSecondBattlersPlays)
{
    for (int id = 0; id < 2; ++id)
        battle.Put(id, TestContent::Activation, 33);
    battle.Run(2);
    EXPECT_EQ(battle.Phase(), TickType::SuperHitPause);
    EXPECT_EQ(battle.Core().globalBattleState.superTimeSourceId, 1);

    // No cards are queued, so the cinematic has nothing to play, but it still removes all projectiles.
    battle.Edit([](BattleState& state) { state.coreState.projectiles.resize(2); });
    ASSERT_TRUE(battle.RunUntil(TickType::SuperTime, 50));
    EXPECT_TRUE(battle.Core().projectiles.empty());
}

TEST_F(SuperTest, GoesOnAfterABlowThatItsOpeningOutdid)
{
    battle.StartFight(1.5f);
    const BattleState start = battle.model.BattleState();
    for (int id = 0; id < 2; ++id)
    {
        battle.Edit([&](BattleState& state) {
            state = start;
            state.inputState.battlers[id].superLength = 2;
        });
        battle.Put(id, TestContent::Activation, 33);
        battle.Put(1 - id, TestContent::Combo, 7);
        battle.Run(1);
        EXPECT_EQ(battle.model.TempState().hits.size(), 2u);
        EXPECT_EQ(battle.Input(id).superLength, 2);
    }
}

// Deliberate: the queue's size is checked only once a tick, so presses in the same tick may exceed it.
TEST_F(SuperTest, PressesThatArriveTogetherMayPassTheQueuesSize)
{
    for (CardData& card : battle.databases->cardDatabase.entries)
        card = {.cost = 1, .initialStanceId = 0, .finalStanceId = 0, .activationAction = {TestContent::Activation}};
    battle.Press(0, Super01);
    battle.Run(1);
    battle.Edit([](BattleState& state) {
        BattlerInputState& input = state.inputState.battlers[0];
        input.inputUsed = {};
        for (int slot = 0; slot < 10; ++slot)
            input.inputBuffer[slot] = static_cast<std::uint8_t>(Card0);
    });
    battle.Press(0, Card0);
    battle.Run(1);
    EXPECT_EQ(battle.Input(0).superLength, 12);
    battle.Press(0, Card1);
    battle.Run(1);
    EXPECT_EQ(battle.Input(0).superLength, 12);
}

} // namespace
} // namespace ZUB
