#include "simulation/TestBattle.h"

#include <gmock/gmock.h>

namespace ZUB
{
namespace
{

using enum GameInputActions;

// The battle is in the Normal phase, and the battlers can't reach each other.
class InputTest : public testing::Test
{
protected:
    InputTest() { battle.StartFight(5); }

    void SetStamina(int id, int points)
    {
        battle.EditBattler(id, [&](BattlerCoreState& battler) { battler.stamina.value = points * 90; });
    }
    // Keeps battler 0 from acting for some ticks. After that it can start any action.
    void Hold(int ticks)
    {
        battle.databases->stateDatabase.entries[TestContent::Intro].keyframes[1].tick = ticks;
        battle.Put(0, TestContent::Intro);
    }
    const Statistics& Counts() const { return battle.Battler(0).statistics; }

    TestBattle battle;
};

TEST(GameInputActionsTest, NamesSupersByTheirHandSlots)
{
    int code = 11;
    for (int first = 0; first < 4; ++first)
        for (int second = 0; second < 4; ++second)
            if (first != second)
                EXPECT_EQ(
                    GetCardIndexesFromSuperInput(GameInputActions{static_cast<std::uint8_t>(code++)}),
                    std::make_pair(first, second));
    EXPECT_EQ(GetCardIndexesFromSuperInput(Normal), std::make_pair(0, 1));
    EXPECT_EQ(GetCardIndexesFromSuperInput(Invalid), std::make_pair(0, 1));

    const int priorities[] = {0, 1, 2, 2, 2, 2, 2, 3, 3, 3, 3, 4};
    for (int i = 0; i < 12; ++i)
        EXPECT_EQ(Priority(GameInputActions{static_cast<std::uint8_t>(i)}), priorities[i]) << i;
    EXPECT_EQ(Priority(GameInputActions{23}), -1);
    EXPECT_EQ(Priority(Invalid), -1);
}

TEST_F(InputTest, ThePressOfHighestPriorityWinsAndUsesUpTheOlderOnes)
{
    SetStamina(0, 20);
    Hold(5);
    battle.Press(0, Normal);
    battle.inputs->Set(0, battle.Tick() + 3, Card2);
    battle.Run(5);
    EXPECT_EQ(Counts().specialExecuted, 0);
    battle.Run(1);
    EXPECT_EQ(Counts().specialExecuted, 1);
    battle.Run(20);
    EXPECT_EQ(Counts().normalExecuted, 0);
    EXPECT_EQ(Counts().specialExecuted, 1);
}

TEST_F(InputTest, OfEqualPressesTheOldestWinsAndTheNextWaitsForItsTurn)
{
    StateKeyframe& followUp = battle.databases->stateDatabase.entries[TestContent::Combo].keyframes[1];
    followUp.tick = 5;
    followUp.cancellableInto = {ActionType::NormalFollowUp};
    Hold(5);
    battle.inputs->Set(0, battle.Tick() + 1, Normal);
    battle.inputs->Set(0, battle.Tick() + 4, Normal);
    battle.Run(6);
    EXPECT_EQ(battle.Battler(0).state.stateId, TestContent::Combo);
    battle.Run(5);
    EXPECT_EQ(battle.Battler(0).state.stateId, TestContent::Combo + 1);
}

TEST_F(InputTest, APressCountsForTenTicks)
{
    for (const bool isInTime : {true, false})
    {
        const int before = Counts().backdashExecuted;
        Hold(isInTime ? 9 : 10);
        battle.Press(0, Backdash);
        battle.Run(15);
        EXPECT_EQ(Counts().backdashExecuted - before, isInTime);
    }
}

// Codes can come from other clients, so unknown ones must be ignored.
TEST_F(InputTest, UnknownCodesAreNoInput)
{
    for (const int code : {23, 31, 32, 63, 254, 255, 256, 1 << 20, -1, -250})
    {
        battle.inputs->players[0].resize(battle.Tick());
        battle.inputs->players[0].push_back(code);
        const int slot = battle.Tick() % 10;
        battle.Run(1);
        EXPECT_EQ(battle.Input(0).inputBuffer[slot], 255) << code;
        EXPECT_EQ(battle.Input(0).chosenInputTick == battle.Tick() - 1, false) << code;
    }
}

TEST_F(InputTest, DodgesGrowStale)
{
    const struct
    {
        int staling, tier, after;
    } cases[] = {{0, 0, 60}, {60, 1, 180}, {180, 2, 240}, {1, 1, 180}, {120, 1, 180}, {121, 2, 240}};
    for (const auto& c : cases)
    {
        battle.EditBattler(0, [&](BattlerCoreState& battler) { battler.dodgeStaling.value = c.staling; });
        battle.Press(0, DodgeRight);
        battle.Run(1);
        EXPECT_EQ(battle.Battler(0).state.stateId, TestContent::DodgeRight + c.tier) << c.staling;
        EXPECT_EQ(battle.Battler(0).dodgeStaling.value, c.after - 1); // minus the 1 that each tick recovers
        battle.Run(70);
    }
}

TEST_F(InputTest, TheComboStartsAnewAfterItsLastHit)
{
    for (const int step : {0, 1, 2, 0})
    {
        battle.Press(0, Normal);
        battle.Run(1);
        EXPECT_EQ(battle.Battler(0).state.stateId, TestContent::Combo + step);
        EXPECT_EQ(battle.Input(0).comboStep, step + 1);
        battle.inputs->players[0].assign(battle.Tick() + 100, 255); // no input, because Idle would reset the combo
        while (!battle.Input(0).validInput.Has(static_cast<int>(Idle)))
            battle.Run(1);
    }
}

TEST_F(InputTest, AFollowUpNeedsANextHit)
{
    battle.databases->stateDatabase.entries[TestContent::Idle].keyframes[0].cancellableInto = {
        ActionType::NormalFollowUp};
    for (const int step : {2, 3})
    {
        battle.Put(0, TestContent::Idle);
        battle.Edit([&](BattleState& state) { state.inputState.battlers[0].comboStep = step; });
        battle.Run(1);
        EXPECT_EQ(battle.Input(0).validInput.Has(static_cast<int>(Normal)), step == 2);
    }
}

TEST_F(InputTest, AMoveSetWithoutComboOrDodgesCantUseThem)
{
    battle.databases->battlerDatabase->entries[0].mainComboActions.clear();
    battle.databases->battlerDatabase->entries[0].dodgeActions.clear();
    battle.Run(1);
    EXPECT_EQ(battle.Input(0).validInput.bits & k_basicActions, 0b0110011u);
}

TEST_F(InputTest, TheHandIsPlayableByStaminaAndStance)
{
    // The cards in slots 0 to 3 cost 1, 1, 1 and 2. Each card's final stance is the initial stance of the next card.
    // The final stance of slot 2 is also the initial stance of slot 0.
    battle.Edit([](BattleState& state) {
        for (int slot = 0; slot < 4; ++slot)
            state.inputState.battlers[0].cards[slot] = static_cast<std::uint8_t>(slot);
    });
    const auto playable = [&](int points) {
        SetStamina(0, points);
        battle.Put(0, TestContent::Backdash); // can't act now, but the hand shows which cards will be playable
        battle.Run(1);
        EXPECT_TRUE(battle.Input(0).validInput.IsEmpty());
        return battle.Input(0).playableInput.bits & ~static_cast<unsigned>(k_basicActions);
    };
    const auto bit = [](GameInputActions code) { return 1u << static_cast<int>(code); };
    const unsigned cheap = bit(Card0) | bit(Card1) | bit(Card2);
    const unsigned pairs = bit(Super01) | bit(Super12) | bit(Super20);
    EXPECT_EQ(playable(0), 0u);
    EXPECT_EQ(playable(1), cheap);
    EXPECT_EQ(playable(2), cheap | bit(Card3) | pairs);
    EXPECT_EQ(playable(3), cheap | bit(Card3) | pairs | bit(Super23) | bit(Super31));

    battle.databases->battlerDatabase->entries[0].deck[1].cardId = -1; // an empty slot
    EXPECT_EQ(playable(3), (bit(Card0) | bit(Card2) | bit(Card3) | bit(Super20) | bit(Super23)));
}

// This is deliberate: if both battlers hit each other in the same tick, the second target keeps its combo.
TEST_F(InputTest, OfATradeOnlyTheFirstTargetLosesItsCombo)
{
    battle.Edit([](BattleState& state) {
        state.coreState.battlers[1].position.value = {1.5f, 0};
        state.inputState.battlers[0].comboStep = state.inputState.battlers[1].comboStep = 1;
    });
    battle.Put(0, TestContent::Combo, 7);
    battle.Put(1, TestContent::Combo, 7);
    battle.Run(1);
    ASSERT_EQ(battle.model.TempState().hits.size(), 2u);
    EXPECT_EQ(battle.Input(1).comboStep, 0);
    EXPECT_EQ(battle.Input(0).comboStep, 1);
}

} // namespace
} // namespace ZUB
