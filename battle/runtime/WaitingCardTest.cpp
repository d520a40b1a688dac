#include "battle/runtime/BattleDefinitionModel.h"
#include "battle/runtime/BattleInputController.h"
#include "battle/runtime/BattleInputMessages.h"
#include "battle/runtime/BattleInputModel.h"
#include "battle/runtime/LocalPlayerInputUpdater.h"
#include "battle/runtime/PlayerInputs.h"
#include "battle/runtime/TestMatch.h"
#include "framework/messaging/MessageBus.h"
#include "framework/screens/MessageModel.h"

#include <gtest/gtest.h>

namespace ZUB
{
namespace
{

using enum GameInputActions;

class WaitingCardTest : public testing::Test, IMessageModel
{
protected:
    WaitingCardTest()
    {
        _definition.SetBattleView(nullptr, 0, false);
        TestContent::Settings settings;
        settings.isTraining = true; // refills stamina, so that cards can always be paid
        _match.Begin(_inputs, settings);
        Pass(200); // the intro
    }

    void Pass(int ticks)
    {
        while (ticks-- > 0)
        {
            PlayerInputs& others = *_inputs->GetPlayerInputs(1);
            while (others.InputCount() <= _frame - _lag)
            {
                const bool strikes = _isOpponentWild && others.InputCount() % 50 == 0;
                others.SetInput(others.InputCount(), static_cast<int>(strikes ? HomingDash : Idle));
            }
            _updater.Update(++_frame);
            _match.Frame(_frame, 0, _inputDelay);
            _controller.Update(_inputDelay);
        }
    }
    void Press(GameInputActions input) { _bus.Publish(BattleSimpleInputMessage{static_cast<int>(input)}); }
    void Tap(int slot) { _bus.Publish(BattleCardInputMessage{slot}); }
    int Specials() const
    {
        return _match.model.GetBattleModel()->BattleState().coreState.battlers[0].statistics.specialExecuted;
    }

    int CardIn(int slot) const
    {
        return _match.model.GetBattleModel()->BattleState().inputState.battlers[0].cards[slot];
    }
    GameInputActions Waiting()
    {
        _match.graph.Propagate(true);
        return _inputModel.WaitingCard()->GetSilently();
    }

    void NewMessage(Messages /*message*/) override { _warnings++; }

    TestMatch _match;
    MessageBus _bus;
    std::shared_ptr<BattleInputs> _inputs = std::make_shared<BattleInputs>(2);
    LocalPlayerInputUpdater _updater{*_inputs->GetPlayerInputs(0)};
    BattleInputModel _inputModel{_match.graph, {1, 2}};
    BattleDefinitionModel _definition{_match.graph, {1, 2}};
    int _frame = 0;
    int _inputDelay = 0;
    int _lag = 0; // frames until the opponent's inputs are known
    bool _isOpponentWild = false;
    bool _isScripted = false; // the player's presses don't reach the battle
    int _warnings = 0;
    BattleInputController _controller{_inputModel, _definition, _match.model, *this, _bus, [this](int input) {
                                          if (!_isScripted)
                                              _updater.SetLocalPlayerInput(input);
                                      }};
};

// The simulation buffers a press for ten ticks, but this move can't be cancelled for 24.
TEST_F(WaitingCardTest, ComesOutHoweverLongTheBlowTakes)
{
    Press(Normal);
    Pass(2);
    Tap(0);
    Pass(15);
    EXPECT_EQ(Specials(), 0);
    Pass(15);
    EXPECT_EQ(Specials(), 1);
    Pass(200);
    EXPECT_EQ(Specials(), 1) << "and only once";
    EXPECT_EQ(Waiting(), Invalid);
    EXPECT_EQ(_warnings, 0);
}

TEST_F(WaitingCardTest, ASecondTapDoesNotMeanTheNextCard)
{
    Tap(0);
    Pass(8);
    Tap(0);
    Pass(200);
    EXPECT_EQ(Specials(), 1);
}

TEST_F(WaitingCardTest, WhoeverDodgesOrHoldsAGuardOrLiftsACardKeepsIt)
{
    const auto playsBefore = [&](auto message) {
        Press(Normal);
        Pass(2);
        Tap(0);
        _bus.Publish(message);
        Pass(200);
        return Specials();
    };
    EXPECT_EQ(playsBefore(BattleSimpleInputMessage{static_cast<int>(DodgeLeft)}), 0);
    EXPECT_EQ(playsBefore(BattleCardBeginDragInputMessage{0}), 0);
    EXPECT_EQ(playsBefore(BattleSimpleInputMessage{static_cast<int>(Guard)}), 0);
    EXPECT_EQ(_inputs->GetInput(_frame - 1, 0), static_cast<int>(Guard)) << "still held";
}

TEST_F(WaitingCardTest, ComesOutAsSoonAsTheBattlerIsFree_WhateverTheInputDelay)
{
    const auto& state = _match.model.GetBattleModel()->BattleState().coreState.battlers[0].state;
    for (const int delay : {0, 3, 6})
    {
        _inputDelay = delay;
        Pass(50);
        Press(Normal);
        Pass(1);
        Tap(0);
        Pass(delay + 1);
        const int blow = state.stateId;
        int lastTick = 0;
        for (; state.stateId == blow; Pass(1))
            lastTick = state.currentTick;
        EXPECT_EQ(lastTick, 24) << delay;
        Pass(100);
    }
}

// The other press comes ten or more ticks after the tap, when the simulation no longer buffers the tap.
TEST_F(WaitingCardTest, AGuardADodgeOrAnotherCardReplacesItUntilItComesOut)
{
    for (const GameInputActions other : {Guard, DodgeLeft, Card1})
        for (int ticks = 10; ticks <= 18; ++ticks)
        {
            const int card = CardIn(0);
            Press(Normal);
            Pass(18 - ticks);
            Tap(0);
            Pass(ticks);
            other == Card1 ? Tap(1) : Press(other);
            Pass(200);
            EXPECT_EQ(CardIn(0), card) << static_cast<int>(other) << " after " << ticks << " ticks";
            Press(Idle);
            Pass(20);
        }
}

TEST_F(WaitingCardTest, OutlastsATouchOfTheWheelButNoLongGuard)
{
    const auto playsAfter = [&](int guardTicks) {
        const int before = Specials();
        Press(Normal);
        Pass(2);
        Tap(0);
        Press(Guard);
        Pass(guardTicks);
        Press(Normal);
        Pass(200);
        return Specials() - before;
    };
    EXPECT_EQ(playsAfter(0), 1);
    EXPECT_EQ(playsAfter(200), 0);
}

// The opponent's inputs are always mispredicted, so rollbacks undo some cards that were played, and replay others.
TEST_F(WaitingCardTest, OnABadConnectionTheTappedCardComesOutAndNoOther)
{
    _isOpponentWild = true;
    _lag = 25;
    for (int i = 0; i < 20; ++i)
    {
        const int slot = i % BattleConstants::HandSize;
        const int card = CardIn(slot);
        Press(Normal);
        Pass(2);
        Tap(slot);
        Pass(150 + i);
        EXPECT_EQ(Specials(), i + 1);
        EXPECT_NE(CardIn(slot), card);
    }
}

TEST_F(WaitingCardTest, WhereTheBattleIsScriptedNoCardLooksAsIfItWouldCome)
{
    for (const bool isScripted : {false, true})
    {
        _isScripted = false;
        Press(Normal);
        Pass(2);
        _isScripted = isScripted;
        Tap(0);
        Pass(15);
        EXPECT_EQ(Waiting(), isScripted ? Invalid : Card0);
        Pass(200);
    }
}

} // namespace
} // namespace ZUB
