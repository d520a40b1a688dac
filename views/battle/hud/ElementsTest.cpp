#include "battle/content/BattleTutorialData.h"
#include "framework/messaging/MessageBus.h"
#include "platform/audio/AudioClip.h"
#include "platform/audio/AudioMixer.h"
#include "platform/base/Preferences.h"
#include "platform/container/ScopeBuilder.h"
#include "platform/localization/Localization.h"
#include "platform/text/Text.h"
#include "platform/ui/TestInput.h"
#include "propagator/ConstantValue.h"
#include "views/battle/hud/ActionWheelControl.h"
#include "views/battle/hud/Announcer.h"
#include "views/battle/hud/Bars.h"
#include "views/battle/hud/CardInputHandler.h"
#include "views/battle/hud/Hand.h"
#include "views/battle/hud/HitCounter.h"
#include "views/battle/hud/TutorialHint.h"
#include "views/content/AssetLoaderDatabase.h"
#include "views/content/CardViewData.h"
#include "views/widgets/SegmentBar.h"
#include "views/widgets/Style.h"

#include <gmock/gmock.h>

namespace ZUB
{
namespace
{

using namespace Platform;
using namespace Propagator;

struct NoCards final : IAssetLoaderCreator<CardBasicViewData>
{
    SharedValue<Asset> LoadAsset(NodeGroupComposer&, const AssetId&) override { return ConstantValue::Create<Asset>(); }
    SharedValue<AssetLoadStatus> GetLoadingStatus(NodeGroupComposer&, const AssetId&) override
    {
        return ConstantValue::Create<AssetLoadStatus>();
    }
};

struct ElementsTest : TestInput
{
    ~ElementsTest() override { disposables.Dispose(); }

    template <typename Compose>
    void Build(Compose compose)
    {
        AutoPriorityProvider provider({1000, 1'000'000});
        NodeGroupComposer composer(graph, provider, disposables);
        compose(composer);
    }
    void Pass(double seconds)
    {
        for (double time = 0; time < seconds - 0.001; time += 0.05)
            frames.Step(0.05);
    }

    std::unique_ptr<IPreferences> preferences = OpenPreferences("");
    Localization localization{*preferences};
    NodeGraph graph;
    DisposableHandle propagation = frames.On(FrameEvent::PostUpdate, [this] { graph.Propagate(true); });
    CompositeDisposable disposables;
    std::shared_ptr<Scope> scope = Scope::Create("Views", [](ScopeBuilder& builder) {
        builder.Register<NoCards>().As<IAssetLoaderCreator<CardBasicViewData>>();
    });
};

TEST_F(ElementsTest, TheBeginningAndTheEndOfAFightAreCalledOut)
{
    std::string said;
    auto& announcer = canvas.AddChild("Announcer").Add<MessagePresenter>();
    auto& words = announcer.Object().Add<SimpleMessageUIView>();
    for (const char* word : {"FIGHT", "KO", "BadKO", "Timeout"})
        words.animations[word] = std::move(Sequence(canvas).Append([&said, word] { said += word; }).Wait(0.01F));
    announcer.simpleMessageView = words;

    AudioMixer mixer(frames, AudioMixer::Output::Pull);
    AudioSource& blow = canvas.AddChild("Last blow").Add<AudioSource>();
    auto clip = std::make_shared<AudioClip>();
    clip->samples.resize(48000);
    blow.SetClip(clip);
    announcer.koAudioSource = blow;

    std::shared_ptr<ReactiveProperty<TickType>> state;
    std::shared_ptr<ReactiveProperty<int>> tick;
    std::shared_ptr<ReactiveProperty<GameResult>> result;
    std::shared_ptr<ReactiveProperty<bool>> isConfirmed;
    Build([&](NodeGroupComposer& composer) {
        state = composer.ReactiveProperty(TickType::Intro);
        tick = composer.ReactiveProperty(119);
        result = composer.ReactiveProperty<GameResult>();
        isConfirmed = composer.ReactiveProperty(false);
        const MessageInput input{
            composer.Convert(state), composer.Convert(tick), composer.Convert(result), composer.Convert(isConfirmed),
            ConstantValue::Create(1)};
        announcer.Present(composer, input, *scope);
    });
    const auto saidAfter = [&](double seconds) {
        said.clear();
        Pass(seconds);
        return said;
    };
    EXPECT_EQ(saidAfter(0.2), "");
    tick->SetValue(120);
    EXPECT_EQ(saidAfter(0.2), "FIGHT");
    tick->SetValue(121);
    EXPECT_EQ(saidAfter(0.2), "");

    struct Case
    {
        GameEndReason reason;
        int winner;
        const char* expected;
    };
    for (const auto& [reason, winner, expected] :
         {Case{GameEndReason::KO, 1, "KO"}, Case{GameEndReason::KO, 0, "BadKO"},
          Case{GameEndReason::TimeOut, 0, "Timeout"}, Case{GameEndReason::None, 0, ""}})
    {
        const bool isKO = reason == GameEndReason::KO;
        const auto end = [&, reason = reason, winner = winner] {
            result->SetValue({.gameEndReason = reason, .winnerId = winner});
            state->SetValue(TickType::KOPause);
            tick->SetValue(1);
        };
        end();
        Pass(0.05);
        EXPECT_EQ(blow.IsPlaying(), isKO) << "the blow is heard at once";
        tick->SetValue(30);
        EXPECT_EQ(saidAfter(0.3), "") << "the end is only predicted";
        result->SetValue({});
        state->SetValue(TickType::Normal);
        EXPECT_EQ(saidAfter(0.2), "");
        EXPECT_FALSE(blow.IsPlaying()) << "a rollback has undone the blow";

        end();
        isConfirmed->SetValue(true);
        EXPECT_EQ(saidAfter(0.2), "");
        EXPECT_EQ(blow.IsPlaying() && blow.Volume() == 1, isKO);
        tick->SetValue(6);
        EXPECT_EQ(saidAfter(0.3), expected);
        state->SetValue(TickType::KOFinish);
        tick->SetValue(0);
        EXPECT_EQ(saidAfter(0.3), "") << "it is called out once";
        state->SetValue(TickType::Normal);
        isConfirmed->SetValue(false);
        Pass(0.2);
    }
}

TEST_F(ElementsTest, TheClockIsRedInTheLastSeconds)
{
    TimePresenter& clock = AddTime(canvas);
    std::shared_ptr<ReactiveProperty<int>> ticks;
    Build([&](NodeGroupComposer& composer) {
        ticks = composer.ReactiveProperty(-1);
        clock.Present(composer, composer.Convert(ticks));
    });
    for (const auto& [left, text, color] :
         {std::tuple(-1, "∞", Palette::ink), {660, "11", Palette::ink}, {659, "10", Palette::chili}})
    {
        ticks->SetValue(left);
        Pass(0.1);
        EXPECT_EQ(clock.timeLabel->GetText(), text);
        EXPECT_EQ(clock.plate->GetStyle().fill, color) << text;
    }
}

TEST_F(ElementsTest, HealthSlidesForTheSameBattler_AndJumpsForAnother)
{
    BattlerHUDPresenter& battler = AddBattlerHUD(canvas, Side::Left);
    std::shared_ptr<ReactiveProperty<int>> id;
    std::shared_ptr<ReactiveProperty<int>> health;
    Build([&](NodeGroupComposer& composer) {
        id = composer.ReactiveProperty(0);
        health = composer.ReactiveProperty(3000);
        battler.Present(
            composer, {composer.Convert(id), ConstantValue::Create(std::string("Zoë Groß жук")),
                       ConstantValue::Create(3000), composer.Convert(health)});
    });
    Pass(0.05);
    EXPECT_EQ(battler.healthBar->Value(), 3000);
    EXPECT_EQ(battler.nameText->GetText(), "ZOË GROẞ ЖУК");

    health->SetValue(1000);
    Pass(0.1);
    EXPECT_EQ(battler.healthText->GetText(), "1000");
    EXPECT_GT(battler.healthBar->Value(), 1000);
    Pass(0.3);
    EXPECT_EQ(battler.healthBar->Value(), 1000);
    health->SetValue(-121);
    Pass(0.1);
    EXPECT_EQ(battler.healthText->GetText(), "0");

    id->SetValue(1);
    health->SetValue(2000);
    Pass(0.05);
    EXPECT_EQ(battler.healthBar->Value(), 2000);
    id->SetValue(-1);
    Pass(0.05);
    EXPECT_FALSE(battler.Object().IsActive());
}

TEST_F(ElementsTest, APlayedCardShrinksWhileTheNextOneSlidesIn)
{
    HandPresenter& hand = Instantiate(k_hand, canvas);
    std::shared_ptr<ReactiveProperty<int>> card;
    Build([&](NodeGroupComposer& composer) {
        card = composer.ReactiveProperty(5);
        HandInput input;
        for (HandSlotInput& slot : input.slots)
            slot = {ConstantValue::Create(-1), ConstantValue::Create(std::string("AxeKick")), ConstantValue::False()};
        input.slots[2].card = composer.Convert(card);
        input.messageBusPublisher = ConstantValue::Create<std::shared_ptr<IMessageBusPublisher>>();
        hand.Present(composer, input, *scope);
    });
    SceneObject& slot = *hand.handCards[2];
    Pass(0.5);
    ASSERT_EQ(slot.Children().size(), 1U);
    SceneObject& first = *slot.Children()[0];
    EXPECT_EQ(first.LocalPosition().y, 0);
    EXPECT_EQ(first.Find<CardInputHandler>()->handIndex, 2);

    card->SetValue(6);
    Pass(0.1);
    ASSERT_EQ(slot.Children().size(), 2U);
    EXPECT_EQ(slot.Children()[1].get(), &first); // the old card is in front
    EXPECT_LT(slot.Children()[0]->LocalPosition().y, 0);
    Pass(0.2);
    EXPECT_LT(first.LocalScale().x, 1);
    card->SetValue(5); // a rollback undoes the play
    Pass(0.6);
    EXPECT_EQ(first.LocalPosition().y, 0);
    EXPECT_EQ(first.LocalScale().x, 1);

    card->SetValue(6);
    Pass(0.8);
    EXPECT_EQ(slot.Children().size(), 1U);
    card->SetValue(7); // reuses the card object that has shrunk
    Pass(0.6);
    EXPECT_EQ(slot.Children()[0].get(), &first);
    EXPECT_EQ(first.LocalScale().x, 1);
}

TEST_F(ElementsTest, AFingerShowsEachTaskAfterAWhile)
{
    SceneObject& place = canvas.AddChild("Place");
    TutorialHint& hint = AddTutorialHint(canvas, {place, place, {place, place, place, place}});
    for (int event = 0; event <= static_cast<int>(SimulationEventTypes::SuperHit); ++event)
    {
        const BattleTutorialTask task{"", "", static_cast<SimulationEventTypes>(event)};
        hint.SetPendingBattleTutorialTask(&task, GameInputActions::Super20);
        Pass(1.9);
        EXPECT_FALSE(hint.fingerRoot->IsActive()) << event;
        Pass(0.5);
        EXPECT_TRUE(hint.fingerRoot->IsActive()) << event;
    }
    // If no two cards in the hand form a super, the hint is to play any card: that draws a new one, so that the lesson
    // can go on.
    const BattleTutorialTask super{"", "", SimulationEventTypes::SuperExecuted};
    hint.SetPendingBattleTutorialTask(&super, GameInputActions::Invalid);
    Pass(2.4);
    EXPECT_TRUE(hint.fingerRoot->IsActive());
    EXPECT_FALSE(hint.cardRoot->IsActive());

    auto& wheel = place.Add<ActionWheelControl>();
    wheel.swipeThreshold = 300;
    hint.places.wheel = wheel;
    const BattleTutorialTask dash{"", "", SimulationEventTypes::HomingDashExecuted};
    hint.SetPendingBattleTutorialTask(&dash, GameInputActions::Invalid);
    Pass(2);
    const float start = hint.fingerRoot->WorldPosition().y;
    float farthest = start;
    for (int frame = 0; frame < 90; ++frame, Pass(1.0 / 60))
        farthest = std::max(farthest, hint.fingerRoot->WorldPosition().y);
    EXPECT_GT(farthest - start, wheel.swipeThreshold) << "the swipe that it shows is long enough";
}

TEST_F(ElementsTest, HitsThatFollowSoon_StaySeen)
{
    HitCounterPresenter& hits = AddHitCounter(canvas, 0);
    hits.Show(3, 100);
    Pass(1);
    hits.Hide();
    Pass(0.3);
    hits.Show(1, 10);
    Pass(1);
    EXPECT_TRUE(hits.Object().IsActive());
    hits.Hide();
    Pass(1);
    EXPECT_FALSE(hits.Object().IsActive());

    hits.Show(1, 10);
    Pass(0.05);
    hits.Hide(); // a rollback has undone the hit
    Pass(0.4);
    EXPECT_FALSE(hits.Object().IsActive());
}

} // namespace
} // namespace ZUB
