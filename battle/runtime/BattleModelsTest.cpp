#include "battle/runtime/BattleControllers.h"
#include "battle/runtime/BattleTutorialStepModel.h"
#include "battle/runtime/FriendlyMatchModel.h"
#include "battle/runtime/PlayerInputs.h"
#include "battle/runtime/TestMatch.h"
#include "platform/async/CancellationToken.h"

#include <gmock/gmock.h>

namespace ZUB
{
namespace
{

using testing::ElementsAre;
using testing::IsEmpty;

TEST(BattleTutorialStepModelTest, FollowsTheLesson)
{
    auto data = std::make_shared<BattleTutorialData>();
    data->steps = {
        {"evade",
         {{"dodge", "", SimulationEventTypes::DodgeExecuted}, {"strike", "", SimulationEventTypes::NormalExecuted}}}};
    Propagator::NodeGraph graph;
    BattleTutorialStepModel model(graph, {1, 9});
    const auto pending = [&] {
        graph.Propagate(true);
        const auto task = model.PendingBattleTutorialTask()->GetSilently();
        return task ? task->text : "";
    };

    model.SetStatistics({}, 5);
    EXPECT_EQ(model.GetLastTaskProgressTick(), 5) << "nobody waits without a step";
    EXPECT_THAT(model.GetTaskEventCounts(), IsEmpty());

    model.SetTutorialBattleData(data);
    model.SetBattleTutorialStepData(&data->steps[0], 10);
    EXPECT_EQ(pending(), "dodge");
    EXPECT_THAT(model.GetTaskEventCounts(), ElementsAre(0, 0));

    model.SetStatistics({.dodgeExecuted = -1, .normalExecuted = 2}, 20);
    EXPECT_THAT(model.GetTaskEventCounts(), ElementsAre(0, 2));
    model.SetStatistics({.normalExecuted = 2}, 30);
    EXPECT_EQ(model.GetLastTaskProgressTick(), 20) << "nothing happened since";

    model.SetStatistics({.dodgeExecuted = 5, .normalExecuted = 2}, 40);
    EXPECT_THAT(model.GetTaskEventCounts(), ElementsAre(3, 2));
    EXPECT_EQ(model.GetLastTaskProgressTick(), 40);
    EXPECT_EQ(pending(), "strike");
    EXPECT_EQ(model.TaskEventCounts()->GetSilently(0), 3);

    model.SetStatistics({.dodgeExecuted = 5, .normalExecuted = 3}, 50);
    EXPECT_EQ(pending(), "");
}

TEST(FriendlyMatchModelTest, KeepsTheScore)
{
    using enum BattleResult::ResultTypes;
    Propagator::NodeGraph graph;
    FriendlyMatchModel model(graph, {1, 9});
    for (const auto result : {Victory, Defeat, Victory, Draw, Victory})
        model.AddResult(result);
    graph.Propagate(true);
    EXPECT_EQ(model.Wins()->GetSilently(), 3);
    EXPECT_EQ(model.Draws()->GetSilently(), 1);
    EXPECT_EQ(model.Losses()->GetSilently(), 1);
    EXPECT_THROW(model.AddResult(BattleResult::ResultTypes(3)), std::out_of_range);
}

TEST(SpectatorTest, WatchesUntilTheBattleIsOver)
{
    struct RunningClock final : IBattleNetworkAndTimeUpdater
    {
        int frame = 0;
        void SetReadyToStart() override {}
        AdjustedTime UpdateAndGetAdjustedTime() override { return {frame += 20, 0}; }
        void SendMessages() override {}
    };
    TestMatch match;
    const auto watch = [&](const Platform::CancellationToken& token) {
        TestContent::Settings settings;
        settings.timeLimitTicks = 60;
        match.Begin(std::make_shared<BattleInputs>(std::vector(2, std::vector<int>(1000))), settings);
        const std::shared_ptr<IBattleSimulationModel> model(std::shared_ptr<void>(), &match.model);
        return RunSpectatorBattleController::Run(
            model, std::make_shared<RunningClock>(), nullptr, std::make_shared<NullBattleAIUpdater>(), match.frameLoop,
            token);
    };

    const auto whole = watch({});
    for (int i = 0; i < 100 && !whole.HasEnded(); i++)
        match.frameLoop.Step(1.0 / 60);
    EXPECT_TRUE(whole.IsCompleted());
    EXPECT_EQ(match.model.GetGameResult().gameEndReason, GameEndReason::TimeOut);

    const Platform::CancellationSource source;
    const auto left = watch(source.Token());
    match.frameLoop.Step(1.0 / 60);
    source.Cancel();
    match.frameLoop.Step(1.0 / 60);
    EXPECT_TRUE(left.IsCancelled());
}

} // namespace
} // namespace ZUB
