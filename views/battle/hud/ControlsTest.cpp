#include "battle/runtime/BattleInputMessages.h"
#include "framework/messaging/MessageBus.h"
#include "platform/ui/TestInput.h"
#include "views/battle/hud/ActionWheelControl.h"
#include "views/battle/hud/CardInputHandler.h"
#include "views/battle/hud/GuardButtonControl.h"
#include "views/battle/hud/Hand.h"

namespace ZUB
{
namespace
{

using namespace Platform;
using Actions = GameInputActions;

struct ControlsTest : TestInput
{
    ControlsTest()
    {
        wheel.options = {{{-1, 0}, Actions::DodgeLeft}, {{1, 0}, Actions::DodgeRight}, {{0, 1}, Actions::HomingDash}};
        wheel.messageBusPublisher = bus;
        guard.root = guard.Object().AddChild("Face", Fill());
        guard.pressedOffset = {0, -16};
        guard.messageBusPublisher = bus;

        subscriptions.push_back(bus->Subscribe<BattleSimpleInputMessage>(
            [this](const auto& message) { Say(std::to_string(message.input)); }));
        subscriptions.push_back(bus->Subscribe<BattleCardInputMessage>(
            [this](const auto& message) { Say("card " + std::to_string(message.handIndex)); }));
        subscriptions.push_back(bus->Subscribe<BattleCardBeginDragInputMessage>(
            [this](const auto& message) { Say("drag " + std::to_string(message.handIndex)); }));
        subscriptions.push_back(bus->Subscribe<BattleCardDragInputMessage>([this](const auto& message) {
            Say("pair " + std::to_string(message.initialHandIndex) + std::to_string(message.finalHandIndex));
        }));
    }

    CardInputHandler& AddCard(int index)
    {
        SceneObject& card = AddArea("Card", {250.0F * static_cast<float>(index), 0}, {240, 340});
        auto& handler = card.Add<CardInputHandler>();
        SceneObject& draggable = card.AddChild("Draggable", Fill());
        handler.draggable = draggable;
        handler.draggableCanvas = draggable.Add<Canvas>();
        handler.draggableCanvasGroup = draggable.Add<CanvasGroup>();
        handler.Initialize(index, bus);
        return handler;
    }

    void Say(const std::string& word) { said += (said.empty() ? "" : ", ") + word; }
    std::string Said() { return std::exchange(said, {}); }

    std::shared_ptr<MessageBus> bus = std::make_shared<MessageBus>();
    ActionWheelControl& wheel = AddArea("Wheel", {0, 400}, {1080, 1520}).Add<ActionWheelControl>();
    GuardButtonControl& guard = AddArea("Guard", {0, 500}, {150, 150}).Add<GuardButtonControl>();
    std::vector<DisposableHandle> subscriptions;
    std::string said;
};

TEST_F(ControlsTest, ATouchGuards_AndItsEndStrikesUnlessItWasLong)
{
    for (const auto& [seconds, expected] : {std::pair(0.5, "1, 6"), std::pair(0.501, "1, 0")})
    {
        Down({500, 900});
        frames.Step(seconds);
        Up({500, 900});
        EXPECT_EQ(Said(), expected) << seconds;
    }
}

TEST_F(ControlsTest, EachThumbStrikesAndSwipes_WhileTheOtherGuards)
{
    constexpr Vector2 k_thumbs[] = {{300, 900}, {700, 900}};
    Down(k_thumbs[0], 0);
    EXPECT_EQ(Said(), "1");
    for (const int next : {1, 0, 1})
    {
        Down(k_thumbs[next], next); // before the other thumb is lifted
        Up(k_thumbs[1 - next], 1 - next);
        EXPECT_EQ(Said(), "1, 6, 1");
    }
    Down(k_thumbs[0], 0);
    Move({100, 900}, 0);
    EXPECT_EQ(Said(), "1, 2, 1");
    Up(k_thumbs[1], 1);
    EXPECT_EQ(Said(), "6");
    Down(k_thumbs[1], 1);
    Move({90, 900}, 0);
    Up({90, 900}, 0);
    EXPECT_EQ(Said(), "1") << "a swipe acts once";
}

TEST_F(ControlsTest, ATouchThatTheSystemTakesAway_EndsTheGuardAndStrikesNothing)
{
    Down({500, 900});
    Lose({500, 900});
    EXPECT_EQ(Said(), "1, 0");
}

TEST_F(ControlsTest, ASwipeActsOnceAndWhileTheFingerStillMoves)
{
    SetScreen({.dotsPerInch = 400});
    struct Case
    {
        Vector2 end;
        std::string expected;
    };
    for (const auto& [end, expected] : {
             Case{{301, 900}, "1"},                                // 199 pixels are too short for a swipe
             Case{{300, 900}, "1, 2"},                             // 200 pixels are a swipe
             Case{{720, 1000}, "1, 3"},                            // mostly to the right
             Case{{500, 1200}, "1, 5"}, Case{{300, 1100}, "1, 2"}, // an exact diagonal counts as sideways
         })
    {
        Down({500, 900});
        Move(end);
        EXPECT_EQ(Said(), expected);
        Move({900, 900});
        Said();
        Up({900, 900});
        EXPECT_EQ(Said(), "");
    }
}

TEST_F(ControlsTest, CardsArePlayedByATap_OnTheWheel_AndInPairs)
{
    AddCard(0);
    AddCard(1);
    Tap({100, 100});
    EXPECT_EQ(Said(), "card 0");

    struct Case
    {
        Vector2 end;
        std::string expected;
    };
    for (const auto& [end, expected] : {
             Case{{300, 800}, "drag 1, card 1, drag -1"}, Case{{100, 100}, "drag 1, pair 10, drag -1"},
             Case{{300, 200}, "drag 1, drag -1"}, // dropped on itself
             Case{{800, 100}, "drag 1, drag -1"}, // dropped on nothing
         })
    {
        Down({300, 100});
        Move(end);
        Up(end);
        EXPECT_EQ(Said(), expected);
    }
}

TEST_F(ControlsTest, ACardRisesUnderTheOneThatItGoesWith)
{
    auto& hand = canvas.Add<HandPresenter>();
    std::array<CardInputHandler*, 4> cards{};
    for (std::size_t i = 0; i < cards.size(); ++i)
    {
        SceneObject& slot = AddArea("Slot", {250.0F * static_cast<float>(i), 0}, {240, 340});
        cards[i] = &AddCard(static_cast<int>(i));
        cards[i]->Object().SetParent(&slot, Keep::Place);
        hand.handCards[i] = slot;
    }
    cards[2]->isFitting = false;
    const auto isRaised = [&](std::size_t card) { return cards[card]->draggable->LocalPosition().y > 0; };
    Down({100, 100});
    Move({350, 100});
    EXPECT_TRUE(isRaised(1));
    Move({600, 100});
    for (int frame = 0; frame < 30; ++frame)
        frames.Step(1.0 / 60);
    EXPECT_FALSE(isRaised(1));
    EXPECT_FALSE(isRaised(2));

    Said();
    Down({850, 100}, 1);
    Up({850, 100}, 1);
    EXPECT_EQ(Said(), "") << "a second finger plays no card during the drag";
    Up({600, 1000});
    Said();
    Tap({850, 100});
    EXPECT_EQ(Said(), "card 3");
}

TEST_F(ControlsTest, ACardStaysRaisedWhileItsPressWaits_AndComesBackWhenItIsTooLate)
{
    CardInputHandler& card = AddCard(0);
    Tap({100, 100});
    card.Wait();
    frames.Step(0.3);
    frames.Step(0.3);
    EXPECT_GT(card.draggable->LocalPosition().y, 20);
    card.Refuse();
    for (int frame = 0; frame < 30; ++frame)
        frames.Step(1.0 / 60);
    EXPECT_EQ(card.draggable->LocalPosition(), Vector3());
    EXPECT_EQ(card.draggable->LocalScale(), Vector3(1, 1, 1));
}

TEST_F(ControlsTest, ADraggedCardStaysUnderTheFinger_WhateverBecomesOfAnEarlierPress)
{
    CardInputHandler& card = AddCard(0);
    Down({100, 100});
    Move({300, 600});
    const Vector3 place = card.draggable->WorldPosition();
    card.Wait();
    card.Refuse();
    frames.Step(0.1);
    EXPECT_EQ(card.draggable->WorldPosition(), place);
}

TEST_F(ControlsTest, ADraggedCardStaysNearTheFinger_InASmallWindow)
{
    canvas.Find<Canvas>()->SetScaleFactor(0.25F);
    CardInputHandler& card = AddCard(0);
    Down({25, 25});
    Move({75, 150});
    EXPECT_EQ(card.draggable->WorldPosition().y, 150 + card.offset / 4);
}

TEST_F(ControlsTest, TheGuardButtonGuardsWhileItIsHeld_AndItsFaceStaysBelowTheFinger)
{
    const Vector3 home = guard.root->WorldPosition();
    Down({75, 575});
    EXPECT_EQ(Said(), "1");
    EXPECT_EQ(guard.root->WorldPosition(), home + Vector3(0, -16, 0));
    Down({80, 575}, 1);
    Up({80, 575}, 1);
    EXPECT_EQ(Said(), "") << "a second finger changes nothing";
    frames.Step(3);
    Up({500, 1500});
    EXPECT_EQ(Said(), "0");
    frames.Step(0.1);
    frames.Step(0.1);
    EXPECT_EQ(guard.root->WorldPosition(), home);
}

} // namespace
} // namespace ZUB
