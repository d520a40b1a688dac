#include "battle/runtime/AISettings.h"
#include "battle/runtime/CircularPlayerInputs.h"
#include "battle/runtime/LocalPlayerInputUpdater.h"
#include "battle/runtime/MirrorInputUpdater.h"
#include "battle/runtime/OfflineBattleNetworkAndTimeUpdater.h"
#include "battle/runtime/ScoreAIUpdater.h"
#include "battle/runtime/TestMatch.h"
#include "battle/runtime/TimeProviders.h"
#include "battle/runtime/TutorialAIUpdater.h"
#include "platform/base/Random.h"
#include "platform/container/ScopeBuilder.h"

#include <gtest/gtest.h>

namespace ZUB
{
namespace
{

// Returns when the battle begins, to a tenth of a second, if its clock is created and set ready at these times.
float StartOf(float madeAt, float readyAt)
{
    const Platform::FrameLoop frameLoop;
    ManualTimeProvider time;
    time.time = madeAt;
    OfflineBattleNetworkAndTimeUpdater clock(time, frameLoop);
    bool isReady = false;
    for (int tenth = static_cast<int>(madeAt * 10);; tenth++)
    {
        time.time = static_cast<float>(tenth) / 10;
        if (!isReady && time.time >= readyAt)
        {
            clock.SetReadyToStart();
            isReady = true;
        }
        if (clock.UpdateAndGetAdjustedTime().frame >= 0)
            return time.time;
    }
}

TEST(OfflineClockTest, BeginsSoonAfterTheBattleIsReady)
{
    EXPECT_EQ(StartOf(2, 4), 9);
    EXPECT_EQ(StartOf(2, 20), 17) << "waits no longer";
    EXPECT_EQ(StartOf(2, 13), 17);
}

TEST(OfflineClockTest, StandsStillWhileTheApplicationIsPaused)
{
    Platform::FrameLoop frameLoop;
    const EngineTimeProvider time(frameLoop);
    const auto step = [&](bool isPaused) {
        frameLoop.SetPaused(isPaused);
        frameLoop.Step(0.25);
        return time.GetTime();
    };
    EXPECT_EQ(step(false), 0.25f);
    EXPECT_EQ(step(true), 0.25f);
    EXPECT_EQ(step(true), 0.25f);
    EXPECT_EQ(step(false), 0.5f);
    EXPECT_EQ(step(true), 0.5f);
    EXPECT_EQ(step(false), 0.75f);
}

TEST(OfflineClockTest, DrawsTicksTowardsSteadyFrames)
{
    Platform::FrameLoop frameLoop;
    const EngineTimeProvider time(frameLoop);
    OfflineBattleNetworkAndTimeUpdater clock(time, frameLoop);
    clock.SetReadyToStart();

    // Frames fall in the middle of ticks, as far from a whole tick as possible.
    frameLoop.Step(0.5 / 60);
    AdjustedTime last{};
    for (int i = 0; i < 60; i++)
    {
        frameLoop.Step(1.0 / 60);
        last = clock.UpdateAndGetAdjustedTime();
    }
    EXPECT_LT(last.fraction, 0.01f);

    frameLoop.Step(1.6 / 60); // a hitch: the clock doesn't adjust the fraction
    const auto afterHitch = clock.UpdateAndGetAdjustedTime();
    EXPECT_EQ(afterHitch.frame, last.frame + 1);
    EXPECT_NEAR(afterHitch.fraction, 0.6f, 0.01f);
}

// Registers the same services as the navigation node for offline battles.
TEST(OfflineBattleTest, AScopePutsItTogether)
{
    TestMatch match;
    const auto inputs = std::make_shared<CircularBattleInputs>(2);
    Platform::Random random(1);
    const auto scope = Platform::Scope::Create("Battle", [&](Platform::ScopeBuilder& builder) {
        builder.RegisterInstance(std::ref(match.frameLoop));
        builder.RegisterInstance(std::ref(match.jobs));
        builder.RegisterInstance(std::ref(match.graph));
        builder.RegisterInstance(Propagator::PriorityInterval(1000, 9000));
        builder.Register<BattleSimulationModel>().As<IBattleSimulationModel, IObservableBattleSimulationModel>();
        builder.Register<EngineTimeProvider>().As<ITimeProvider>();
        builder.Register<OfflineBattleNetworkAndTimeUpdater>().As<IBattleNetworkAndTimeUpdater>();
        builder.RegisterFactory([&](auto&) { return LocalPlayerInputUpdater(*inputs->GetPlayerInputs(0)); })
            .As<IBattleInputsUpdater, ILocalPlayerInputSetter>();
        builder.RegisterFactory([&](auto&) { return ScoreAIUpdater(*inputs, 1, {0, 1}, random); })
            .As<IBattleAIUpdater>();
    });
    const auto model = scope->Resolve<IBattleSimulationModel>();
    const auto clock = scope->Resolve<IBattleNetworkAndTimeUpdater>();
    model->CreateBattleModel({}, TestContent::Settings(), inputs, match.database, match);
    clock->SetReadyToStart();

    int frames = 0;
    for (; !model->UpdateAndCheckIfBattleStarted(*clock); frames++)
        match.frameLoop.Step(1.0 / 60);
    EXPECT_NEAR(frames, 5 * 60, 2);

    scope->Resolve<ILocalPlayerInputSetter>()->SetLocalPlayerInput(static_cast<int>(GameInputActions::Guard));
    for (int i = 0; i < 240; i++)
    {
        match.frameLoop.Step(1.0 / 60);
        model->UpdateSimulation(
            *clock, scope->Resolve<IBattleInputsUpdater>().get(), scope->Resolve<IBattleAIUpdater>().get(), 3);
    }
    EXPECT_NEAR(model->GetCurrentTick(), 237, 2);
    EXPECT_EQ(model->GetBattleModel()->BattleState().coreState.battlers[0].state.stateId, TestContent::Guard);
}

TEST(AISettingsTest, StrengthFollowsTrophies)
{
    const AISettings settings;
    for (const auto& [trophies, strength] :
         {std::pair{-700, AIStrength{6, 20}},
          {0, {6, 20}},
          {299, {6, 20}},
          {300, {10, 20}},
          {600, {22, 10}},
          {1000, {22, 6}},
          {4999, {22, 2}},
          {5000, {22, 1}},
          {99999, {22, 1}}})
        EXPECT_EQ(settings.CreateMaxInputAndTicksPerInputFromTrophies(trophies), strength) << trophies;
}

TEST(AISettingsTest, TestOpponentsAreDummiesUnlessTold)
{
    AISettings settings;
    EXPECT_EQ(settings.CreateOverridableMaxInputAndTicksPerInputFromTrophies(600), (AIStrength{0, -1}));
    settings.overrideMaxInput = -2;
    EXPECT_EQ(settings.CreateOverridableMaxInputAndTicksPerInputFromTrophies(600), (AIStrength{22, 10}));
    settings.overrideTicksPerInput = 30;
    EXPECT_EQ(settings.CreateOverridableMaxInputAndTicksPerInputFromTrophies(600), (AIStrength{-2, 30}));
}

TEST(MirrorInputUpdaterTest, CopiesUpToTheFrame)
{
    BattleInputs inputs({{6, 1}, {}});
    MirrorInputUpdater mirror(inputs, 0, 1);
    mirror.Update(0);
    mirror.Update(3);
    EXPECT_EQ(inputs.GetPlayerInputs(1)->InputCount(), 4);
    EXPECT_EQ(inputs.GetInput(0, 1), 6);
    EXPECT_EQ(inputs.GetInput(3, 1), 1) << "the last one that is known";
}

TEST(TutorialAITest, DoesWhatTheLessonNeeds)
{
    using enum GameInputActions;
    TestMatch match;
    const auto inputs = std::make_shared<CircularBattleInputs>(2);
    Platform::Random random(3);
    TutorialAIUpdater bot(*inputs, 1, random);
    // The AI's homing dash only brings it near the player, and doesn't go on to a strike.
    match.databases.stateDatabase.entries[TestContent::HomingDash].keyframes[0].nextState = {};
    CircularPlayerInputs& player = *inputs->GetPlayerInputs(0);
    match.Begin(inputs);

    int tick = 0;
    const auto pressedNext = [&] {
        player.SetInput(tick++, 0);
        match.Frame(tick, 0, 0, &bot);
        return GameInputActions(inputs->GetPlayerInputs(1)->GetInput(tick));
    };
    const auto counts = [&](int ticks) {
        std::map<GameInputActions, int> result;
        for (int i = 0; i < ticks; i++)
            result[pressedNext()]++;
        return result;
    };

    EXPECT_EQ(counts(200), (std::map<GameInputActions, int>{{Idle, 200}}));
    bot.SetBotState(TutorialAIUpdater::BotState::Defending);
    EXPECT_EQ(counts(9), (std::map<GameInputActions, int>{{Guard, 9}}));

    bot.SetBotState(TutorialAIUpdater::BotState::Attacking);
    EXPECT_EQ(pressedNext(), HomingDash) << "they stand 4 apart";
    auto attack = counts(1200);
    EXPECT_GT(attack[Normal], 0);
    EXPECT_GT(attack[Idle], 180) << "rests after three strikes";
    EXPECT_EQ(attack[Guard], 0);

    bot.SetBotState(TutorialAIUpdater::BotState(7));
    EXPECT_THROW(pressedNext(), std::out_of_range);
}

} // namespace
} // namespace ZUB
