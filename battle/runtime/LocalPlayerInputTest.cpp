#include "battle/runtime/BattleDefinitionModel.h"
#include "battle/runtime/BattleInputController.h"
#include "battle/runtime/BattleInputMessages.h"
#include "battle/runtime/BattleInputModel.h"
#include "battle/runtime/LocalPlayerInputUpdater.h"
#include "battle/runtime/PlayerInputs.h"
#include "battle/runtime/TestMatch.h"
#include "framework/messaging/MessageBus.h"
#include "framework/screens/MessageModel.h"

#include <gmock/gmock.h>

namespace ZUB
{
namespace
{

using enum GameInputActions;
using testing::ElementsAre;
using testing::IsEmpty;

// Returns the inputs that the updater appends in this frame for these presses. `before` is the number of earlier
// inputs.
std::vector<GameInputActions> Written(int before, std::vector<GameInputActions> pressed, int frame)
{
    PlayerInputs inputs((std::vector<int>(static_cast<std::size_t>(before))));
    LocalPlayerInputUpdater updater(inputs);
    for (const auto code : pressed)
        updater.SetLocalPlayerInput(static_cast<int>(code));
    updater.Update(frame);
    std::vector<GameInputActions> written;
    for (int i = before; i < inputs.InputCount(); i++)
        written.push_back(GameInputActions(inputs.GetInput(i)));
    return written;
}

TEST(LocalPlayerInputTest, EachPressGetsATick)
{
    EXPECT_THAT(Written(7, {Normal}, 10), ElementsAre(Idle, Idle, Normal));
    EXPECT_THAT(Written(9, {Normal, Card1, DodgeLeft}, 10), ElementsAre(Normal, Card1, DodgeLeft)) << "runs ahead";
    EXPECT_THAT(Written(10, {Normal}, 10), IsEmpty()) << "waits";
    EXPECT_THAT(Written(9, {Guard, Normal}, 10), ElementsAre(Normal)) << "a guard that lasted no frame";
    EXPECT_THAT(Written(8, {Normal, Guard}, 10), ElementsAre(Normal, Guard));
    EXPECT_THAT(
        Written(0, {Card0, Card1, Card2, Card3, Normal, Backdash}, 5), ElementsAre(Card0, Card1, Card2, Card3, Normal));
}

TEST(LocalPlayerInputTest, HoldsAGuardUntilTheNextPress)
{
    PlayerInputs inputs;
    LocalPlayerInputUpdater updater(inputs);
    const auto press = [&](GameInputActions code) { updater.SetLocalPlayerInput(static_cast<int>(code)); };
    press(Guard);
    updater.Update(7);
    press(Normal);
    updater.Update(10);
    updater.Update(12);
    std::vector<GameInputActions> written;
    for (int i = 5; i < inputs.InputCount(); i++)
        written.push_back(GameInputActions(inputs.GetInput(i)));
    EXPECT_THAT(written, ElementsAre(Idle, Guard, Guard, Guard, Normal, Idle, Idle));
}

TEST(LocalPlayerInputTest, ScriptedBattlesSeeAPressForOneFrame)
{
    DisconnectedLocalPlayerInputUpdater input;
    input.SetLocalPlayerInput(static_cast<int>(Guard));
    input.Update(1);
    EXPECT_EQ(input.LocalPlayerInput(), static_cast<int>(Guard));
    input.SetLocalPlayerInput(static_cast<int>(Normal));
    EXPECT_EQ(input.LocalPlayerInput(), static_cast<int>(Normal));
    input.Update(2);
    EXPECT_EQ(input.LocalPlayerInput(), static_cast<int>(Idle));
}

// The player's hand has a free card, a cheap one, an expensive one and an empty slot.
class BattleInputControllerTest : public testing::Test, IMessageModel
{
protected:
    BattleInputControllerTest()
    {
        const auto set = [this](int card, int cost, int initialStance, int finalStance) {
            CardData& data = _match.databases.cardDatabase.entries[static_cast<std::size_t>(card)];
            data.cost = cost;
            data.initialStanceId = initialStance;
            data.finalStanceId = finalStance;
        };
        set(0, 0, 0, 1);
        set(1, 1, 1, 0);
        set(2, 9, 1, 2);
        _match.databases.battlerDatabase->entries[1].deck[3].cardId = -1;
        _definition.SetBattleView(nullptr, 1, false);
    }

    void Begin(int stamina)
    {
        TestContent::Settings settings;
        settings.isFixedDeckOrder = true;
        settings.stamina = stamina;
        _match.Begin(std::make_shared<BattleInputs>(2), settings);
    }

    // Publishes a HUD message. Returns the warnings that the player gets, and the input that is sent.
    template <typename T>
    std::pair<std::vector<Messages>, int> Publish(T message)
    {
        _toasts.clear();
        _input = -1;
        _bus.Publish(message);
        return {_toasts, _input};
    }

    void NewMessage(Messages message) override { _toasts.push_back(message); }

    using Told = std::pair<std::vector<Messages>, int>;

    TestMatch _match;
    MessageBus _bus;
    BattleInputModel _inputModel{_match.graph, {1, 2}};
    BattleDefinitionModel _definition{_match.graph, {1, 2}};
    std::vector<Messages> _toasts;
    int _input = -1;
    BattleInputController _controller{_inputModel, _definition, _match.model,
                                      *this,       _bus,        [this](int input) {
                                          _input = input; }};
};

TEST_F(BattleInputControllerTest, WarnsAndSendsAllTheSame)
{
    Begin(1);
    EXPECT_EQ(Publish(BattleSimpleInputMessage{4}), (Told{{}, 4}));
    EXPECT_EQ(Publish(BattleCardInputMessage{1}), (Told{{}, 8}));
    EXPECT_EQ(Publish(BattleCardInputMessage{2}), (Told{{Messages::NotEnoughStamina}, 9}));
    EXPECT_EQ(Publish(BattleCardInputMessage{3}), (Told{{}, 10})) << "an empty slot";

    EXPECT_EQ(Publish(BattleCardDragInputMessage{0, 1}), (Told{{}, 11}));
    EXPECT_EQ(Publish(BattleCardDragInputMessage{0, 2}), (Told{{Messages::NotEnoughStamina}, 12}));
    EXPECT_EQ(Publish(BattleCardDragInputMessage{2, 0}), (Told{{Messages::StancesDontMatch}, 17}));
    EXPECT_EQ(Publish(BattleCardDragInputMessage{3, 2}), (Told{{}, 22}));

    _controller.Dispose();
    EXPECT_EQ(Publish(BattleCardInputMessage{2}), (Told{{}, -1}));
}

TEST_F(BattleInputControllerTest, KnowsWhichCardIsDragged)
{
    EXPECT_EQ(_inputModel.DraggingCardIndex()->GetSilently(), -1);
    Publish(BattleCardBeginDragInputMessage{2});
    _match.graph.Propagate(true);
    EXPECT_EQ(_inputModel.DraggingCardIndex()->GetSilently(), 2);
}

TEST_F(BattleInputControllerTest, WarnsWhileASuperRuns)
{
    // The super starts with the cards in slots 0 and 1. Then the deck's last two cards are drawn into these slots.
    auto& deck = _match.databases.battlerDatabase->entries[1].deck;
    deck[23].cardId = 0;
    deck[22].cardId = 1;
    auto inputs = std::make_shared<BattleInputs>(2);
    for (int tick = 0; tick < 190; tick++)
        for (const int player : {0, 1})
            inputs->GetPlayerInputs(player)->SetInput(tick, player == 1 && tick == 185 ? static_cast<int>(Super01) : 0);
    TestContent::Settings settings;
    settings.isFixedDeckOrder = true;
    settings.stamina = 2;
    _match.Begin(inputs, settings);
    _match.Frame(188);
    ASSERT_EQ(_match.model.GetBattleModel()->BattleState().inputState.battlers[1].superLength, 2);

    EXPECT_EQ(Publish(BattleCardInputMessage{0}), (Told{{}, 7})) << "goes on where card 1 ends";
    EXPECT_EQ(Publish(BattleCardInputMessage{1}), (Told{{Messages::StancesDontMatch}, 8}));
    EXPECT_EQ(Publish(BattleCardDragInputMessage{0, 2}), (Told{{}, 12})) << "no second super";
}

} // namespace
} // namespace ZUB
