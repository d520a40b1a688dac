#include "battle/runtime/ClientServerPlayerInputs.h"
#include "battle/runtime/PlayerInputs.h"
#include "battle/runtime/TestMatch.h"
#include "platform/base/Text.h"
#include "platform/reactive/CompositeDisposable.h"
#include "simulation/StateHash.h"

#include <gmock/gmock.h>

#include <random>

namespace ZUB
{
namespace
{

using testing::HasSubstr;

class MatchRunnerTest : public testing::Test
{
protected:
    MatchRunnerTest()
    {
        const auto say = [this](const std::string& word) { _said += (_said.empty() ? "" : " ") + word; };
        const auto tickOf = [](const auto& event) {
            return event.battleModel.BattleState().coreState.globalBattleState.globalTick;
        };
        _listening.Add(_match.model.RollbackToSnapshot().Subscribe([=] { say("rollback"); }));
        _listening.Add(_match.model.TickConfirmed().Subscribe(
            [=](const auto& tick) { say(Platform::Format("confirmed:{0}", tickOf(tick))); }));
        _listening.Add(_match.model.CreateSnapshot().Subscribe([=] { say("snapshot"); }));
        _listening.Add(_match.model.TickPredicted().Subscribe(
            [=](const auto& tick) { say(Platform::Format("predicted:{0}x{1}", tickOf(tick), tick.factor)); }));
        _listening.Add(_match.model.CompleteFrame().Subscribe([=](const auto&) { say("complete"); }));
    }

    std::string WhatHappens(int frame, float fraction = 0, int inputDelay = 0, IBattleAIUpdater* ai = nullptr)
    {
        _said.clear();
        _match.Frame(frame, fraction, inputDelay, ai);
        return _said;
    }

    TestMatch _match;
    std::string _said;
    Platform::CompositeDisposable _listening;
};

std::shared_ptr<BattleInputs> Idle(int count0, int count1)
{
    return std::make_shared<BattleInputs>(std::vector{std::vector<int>(count0), std::vector<int>(count1)});
}

TEST_F(MatchRunnerTest, GoesBackReplaysAndPredictsInThisOrder)
{
    _match.Begin(Idle(100, 2));
    EXPECT_EQ(
        WhatHappens(6, 0.25f, 3), "rollback confirmed:1 confirmed:2 snapshot predicted:3x1 predicted:4x0.25 complete");
    EXPECT_EQ(WhatHappens(6, 0.25f, 3), "rollback predicted:3x1 predicted:4x0.25 complete");
    EXPECT_EQ(WhatHappens(5, 0, 3), "rollback complete") << "a still frame";
    EXPECT_EQ(WhatHappens(-7, 0.5f, 3), "rollback complete") << "before the battle";
    EXPECT_EQ(_match.model.CurrentLogicTick()->GetSilently(), -7) << "the clock's frame";
}

TEST_F(MatchRunnerTest, ShowsTheBegunTickInPart)
{
    _match.Begin(Idle(100, 100));
    EXPECT_EQ(WhatHappens(5, 0.5f, 3), "rollback confirmed:1 confirmed:2 snapshot predicted:3x0.5 complete");
}

TEST_F(MatchRunnerTest, PredictsHalfASecondAtMost)
{
    _match.Begin(Idle(200, 100));
    const std::string all = WhatHappens(143, 0.5f, 3);
    EXPECT_THAT(all, HasSubstr("confirmed:100 snapshot predicted:101x1 "));
    EXPECT_THAT(all, HasSubstr("predicted:130x1 complete"));
    EXPECT_THAT(all, testing::Not(HasSubstr("0.5")));
    EXPECT_EQ(_match.model.GetCurrentTick(), 130);
}

// Simulates a bad connection: inputs arrive late and in bursts, and the clock jumps.
TEST_F(MatchRunnerTest, BattleIsTheSameHoweverInputsArrive)
{
    constexpr int k_ticks = 600;
    std::mt19937 random(1);
    std::vector<std::vector<int>> truth(2);
    for (int tick = 0; tick < k_ticks; tick++)
        for (auto& inputs : truth)
            inputs.push_back(random() % 8 == 0 ? static_cast<int>(random() % 23) : 0);

    std::vector<std::uint64_t> expected;
    std::vector<std::uint64_t> hashes;
    _listening.Add(_match.model.TickConfirmed().Subscribe(
        [&](const auto& tick) { hashes.push_back(StateHash(tick.battleModel.BattleState())); }));
    _match.Begin(std::make_shared<BattleInputs>(truth));
    _match.Frame(k_ticks);
    expected.swap(hashes);

    const auto online = std::make_shared<ClientServerBattleInputs>();
    _match.Begin(online);
    for (int frame = 0; std::ssize(hashes) < k_ticks; frame += static_cast<int>(random() % 5))
    {
        ClientServerPlayerInputs& local = *online->GetPlayerInputs(0);
        while (local.InputCount() < frame)
            local.SetInput(local.InputCount(), 6); // the server will confirm other inputs
        for (const int player : {0, 1})
            if (ClientServerPlayerInputs& inputs = *online->GetPlayerInputs(player); random() % 20 == 0)
                while (inputs.ServerInputCount() < std::min(frame, k_ticks))
                    inputs.SetRemoteInput(
                        inputs.ServerInputCount(),
                        truth[static_cast<std::size_t>(player)][static_cast<std::size_t>(inputs.ServerInputCount())]);
        _match.Frame(frame, 0.5f, 3);
    }
    EXPECT_EQ(hashes, expected);
}

TEST_F(MatchRunnerTest, ForecastsOnlyForThoseWhoUseThem)
{
    struct Counter : IBattleAIUpdater
    {
        int updates = 0;
        std::size_t forecasts = 0;
        void Update(const BattleModel& model) override
        {
            updates++;
            forecasts += model.TempState().predictionResults.size();
        }
    };

    constexpr int k_firstBlow = 181; // the first tick after the intro
    _match.Begin(Idle(200, 200));
    Counter ai;
    _match.Frame(k_firstBlow + 1, 0, 0, &ai);
    EXPECT_EQ(ai.updates, k_firstBlow + 1);
    EXPECT_GT(ai.forecasts, 0U);

    const auto& forecasts = _match.model.GetBattleModel()->TempState().predictionResults;
    EXPECT_FALSE(forecasts.empty());
    _match.Frame(k_firstBlow + 2);
    EXPECT_TRUE(forecasts.empty()) << "with the null updater";
    _match.clock.now.frame++;
    _match.model.UpdateSimulation(_match.clock, nullptr, nullptr, 0);
    EXPECT_FALSE(forecasts.empty()) << "without any updater";
}

TEST_F(MatchRunnerTest, WaitsForItsClock)
{
    _match.Begin(Idle(9, 9));
    _match.clock.now.frame = -1;
    EXPECT_FALSE(_match.model.UpdateAndCheckIfBattleStarted(_match.clock));
    EXPECT_EQ(_match.model.AdjustedFrame()->GetSilently(), -1);
    _match.clock.now.frame = 0;
    EXPECT_TRUE(_match.model.UpdateAndCheckIfBattleStarted(_match.clock));
    EXPECT_EQ(_said, "");
}

TEST_F(MatchRunnerTest, TellsReadersOfTheBattleEveryFrame)
{
    _match.Begin(Idle(9, 9));
    int heard = 0;
    const auto reader = _match.model.BattleModel()->Subscribe([&] { heard++; });
    for (int i = 0; i < 3; i++)
    {
        _match.Frame(2);
        _match.graph.Propagate(true);
    }
    EXPECT_EQ(heard, 3);
}

TEST_F(MatchRunnerTest, StatisticsStayReset)
{
    auto inputs = std::make_shared<BattleInputs>(2);
    for (int tick = 0; tick < 400; tick++)
        for (const int player : {0, 1})
            inputs->GetPlayerInputs(player)->SetInput(
                tick, static_cast<int>(tick == 200 ? GameInputActions::HomingDash : GameInputActions::Idle));
    _match.Begin(inputs);
    const auto dashes = [&] { return _match.model.GetStatistics(0, SimulationEventTypes::HomingDashExecuted); };
    _match.Frame(210);
    EXPECT_EQ(dashes(), 1);
    _match.model.ResetStatistics();
    EXPECT_EQ(dashes(), 0);
    _match.Frame(211);
    EXPECT_EQ(dashes(), 0);
}

TEST_F(MatchRunnerTest, TakesDecksOfUpToThirtyCopies)
{
    for (const std::size_t copies : {0, 1, 11, 30})
    {
        _match.databases.battlerDatabase->entries[1].deck.resize(copies);
        EXPECT_NO_THROW(_match.Begin(Idle(99, 99))) << copies;
        _match.Frame(60);
    }
    _match.databases.battlerDatabase->entries[1].deck.resize(31);
    EXPECT_THROW(_match.Begin(Idle(9, 9)), std::invalid_argument);
}

TEST_F(MatchRunnerTest, IsSilentOnceDisposed)
{
    _match.Begin(Idle(9, 9));
    _match.model.Dispose();
    EXPECT_EQ(WhatHappens(5), "");
    EXPECT_NE(_match.model.BattleModel()->GetSilently(), nullptr) << "closing screens still read it";
}

} // namespace
} // namespace ZUB
