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
        _match.Begin(_inputs);
        Pass(200); // they bow first
    }

    void Pass(int ticks)
    {
        while (ticks-- > 0)
        {
            PlayerInputs& others = *_inputs->GetPlayerInputs(1);
            while (others.InputCount() <= _frame - _lag)
                others.SetInput(others.InputCount(), static_cast<int>(Idle));
            _updater.Update(++_frame);
            _match.Frame(_frame);
            _controller.Update();
        }
    }
    void Press(GameInputActions input) { _bus.Publish(BattleSimpleInputMessage{static_cast<int>(input)}); }
    void Tap(int slot) { _bus.Publish(BattleCardInputMessage{slot}); }
    int Specials() const
    {
        return _match.model.GetBattleModel()->BattleState().coreState.battlers[0].statistics.specialExecuted;
    }

    void NewMessage(Messages /*message*/) override { _warnings++; }

    TestMatch _match;
    MessageBus _bus;
    std::shared_ptr<BattleInputs> _inputs = std::make_shared<BattleInputs>(2);
    LocalPlayerInputUpdater _updater{*_inputs->GetPlayerInputs(0)};
    BattleInputModel _inputModel{_match.graph, {1, 2}};
    BattleDefinitionModel _definition{_match.graph, {1, 2}};
    int _frame = 0;
    int _lag = 0; // frames until the other's inputs are known
    int _warnings = 0;
    BattleInputController _controller{_inputModel,  _definition,
                                      _match.model, *this,
                                      _bus,         [this](int input) {
                                          _updater.SetLocalPlayerInput(input); }};
};

// The battle remembers a press for ten ticks; this blow can't be left for 24.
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

TEST_F(WaitingCardTest, WhoeverDodgesOrHoldsAGuardKeepsHisCard)
{
    for (const GameInputActions input : {DodgeLeft, Guard})
    {
        Press(Normal);
        Pass(2);
        Tap(0);
        Press(input);
        Pass(200);
        EXPECT_EQ(Specials(), 0);
    }
    EXPECT_EQ(_inputs->GetInput(_frame - 1, 0), static_cast<int>(Guard)) << "still held";
}

TEST_F(WaitingCardTest, OnABadConnectionNoOtherCardComesAfterIt)
{
    _lag = 100;
    Pass(100);
    Tap(0);
    Pass(300);
    EXPECT_EQ(Specials(), 1);
}

} // namespace
} // namespace ZUB
