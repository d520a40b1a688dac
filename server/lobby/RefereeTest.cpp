#include "server/lobby/Referee.h"

#include "battle/content/AssetsDatabase.h"
#include "battle/content/BattleSimulationDatabasesCreator.h"
#include "battle/runtime/HeadlessBattle.h"
#include "battle/runtime/ScoreAIUpdater.h"
#include "platform/assets/Assets.h"
#include "platform/base/Jobs.h"
#include "platform/base/Random.h"
#include "platform/frame/FrameLoop.h"
#include "services/BackendError.h"
#include "services/local/TestFolder.h"

#include <gmock/gmock.h>
#include <nlohmann/json.hpp>

using namespace ZUB;

namespace
{

class RefereeTest : public testing::Test
{
protected:
    // A master against an apprentice, as their games have played it and the relay has heard it.
    RelayedBattle Play(std::uint32_t id)
    {
        RelayedBattle battle{.id = id, .isRanked = true, .isThere = {true, true}};
        battle.settings.playerIds = {"master", "apprentice"};
        for (PlayerProperties& player : battle.settings.players)
        {
            player.seed = 7;
            for (const char* card : {"AxeKick", "DynamicEntry", "EnergyBall", "SpinKick"})
                player.deck.push_back({card});
        }
        const BattleSettings settings = ToBattleSettings(battle.settings);

        Platform::FrameLoop frames;
        Platform::Jobs jobs;
        Platform::Assets assets(frames, jobs);
        RegisterBattleContent(assets, OpenBattleContent());
        AssetsDatabase database(assets);
        PreloadNow(database, settings.battleDefinition, frames);
        Platform::Random random(1);
        HeadlessBattle game(jobs, 0);
        for (const int player : {0, 1})
            game.AddPlayer(std::make_unique<ScoreAIUpdater>(
                game.Inputs(), player, AISettings().CreateMaxInputAndTicksPerInputFromTrophies(5000 - 5000 * player),
                random));
        game.Model().CreateBattleModel(
            settings.battleDefinition, settings.battleInitialSettings, game.BattleInputs(), database,
            BattleSimulationDatabasesCreator());
        result = game.Run().coreState.gameResult;
        const int end = game.Model().GetCurrentTick();
        for (const int player : {0, 1})
        {
            auto& inputs = battle.inputs[static_cast<std::size_t>(player)];
            inputs.resize(static_cast<std::size_t>(end));
            for (const auto& [tick, input] : game.Played(player))
                inputs.at(static_cast<std::size_t>(tick)) = static_cast<std::uint8_t>(input);
        }
        battle.seconds = end / 60.0;
        return battle;
    }

    static ExecuteFunctionRequest Claim(const std::string& key, const std::string& result = "Victory")
    {
        const nlohmann::json arguments{{"IdempotencyKey", key}, {"ResultType", result}, {"DailyTrainingProgress", 600}};
        return {"BattleFinished", arguments.dump()};
    }
    static std::string ResultIn(const ExecuteFunctionRequest& report)
    {
        return nlohmann::json::parse(report.parameter).at("ResultType");
    }

    static int TokensIn(const ExecuteFunctionRequest& report)
    {
        return nlohmann::json::parse(report.parameter).at("DailyTrainingProgress");
    }
    std::unique_ptr<Referee> MakeReferee(double now)
    {
        return std::make_unique<Referee>(
            folder.File("battles.json"),
            [this](const std::string& playerId, const ExecuteFunctionRequest& report) {
                if (keys.insert(nlohmann::json::parse(report.parameter).at("IdempotencyKey")).second)
                    booked += playerId + ": " + ResultIn(report) + "\n";
            },
            now);
    }

    GameResult result;
    const TestFolder folder;
    std::set<std::string> keys;
    std::string booked;
    std::unique_ptr<Referee> referee = MakeReferee(0);
};

TEST_F(RefereeTest, ABattleHasTheResultThatItsInputsMake)
{
    const RelayedBattle battle = Play(1);
    ASSERT_EQ(result.winnerId, 0);
    const auto defeat = referee->Correct("apprentice", Claim("a"), battle, 100);
    EXPECT_EQ(ResultIn(defeat), "Defeat");
    EXPECT_LT(TokensIn(defeat), 200);
    EXPECT_EQ(booked, "master: Victory\napprentice: Defeat\n") << "whether the master reports it or not";
    EXPECT_EQ(referee->Correct("apprentice", Claim("a"), battle, 101).parameter, defeat.parameter) << "asked again";
    EXPECT_THROW(referee->Correct("apprentice", Claim("b"), battle, 102), BackendException) << "no battle is so short";

    referee->End(battle, 110);
    referee->Update(150);
    EXPECT_LT(TokensIn(referee->Correct("master", Claim("c"), std::nullopt, 150)), 600) << "it is this battle's report";
    EXPECT_EQ(booked, "master: Victory\napprentice: Defeat\n");
    EXPECT_EQ(ResultIn(referee->Correct("apprentice", Claim("d"), std::nullopt, 300)), "Victory") << "over a machine";
}

TEST_F(RefereeTest, WhoLeavesStandsThereToTheEnd)
{
    RelayedBattle battle = Play(1);
    battle.seconds = 10;
    for (auto& inputs : battle.inputs)
        inputs.resize(600);
    EXPECT_THROW(referee->Correct("master", Claim("a"), battle, 100), BackendException) << "it isn't over";

    battle.inputs[1] = Play(1).inputs[0]; // the apprentice does what a master did
    battle.isThere = {false, false};
    battle.seconds = 180;
    referee->End(battle, 200);
    EXPECT_EQ(booked, "master: Defeat\napprentice: Victory\n");
    referee->Forget("master");
    EXPECT_EQ(TokensIn(referee->Correct("master", Claim("b"), std::nullopt, 210)), 600) << "a new game's first battle";
    referee->Update(261);
    EXPECT_EQ(TokensIn(referee->Correct("apprentice", Claim("c"), std::nullopt, 261)), 600) << "a minute later";
}

TEST_F(RefereeTest, AServerThatDiesLosesNoBattleAndBooksNoneTwice)
{
    const RelayedBattle battle = Play(1);
    const auto defeat = referee->Correct("apprentice", Claim("a"), battle, 100);
    const std::string all = booked;
    referee = MakeReferee(5);
    EXPECT_EQ(referee->Correct("apprentice", Claim("a"), std::nullopt, 6).parameter, defeat.parameter) << "asked again";
    EXPECT_LT(TokensIn(referee->Correct("master", Claim("b"), std::nullopt, 7)), 600);
    EXPECT_EQ(booked, all);

    // It died between writing and booking.
    keys.clear();
    booked.clear();
    referee = MakeReferee(5);
    EXPECT_EQ(booked, "apprentice: Defeat\nmaster: Victory\n");
    EXPECT_NO_THROW(referee->Correct("apprentice", Claim("c"), std::nullopt, 6)) << "fought while there was no server";

    referee->Update(4000);
    keys.clear();
    booked.clear();
    referee = MakeReferee(5);
    EXPECT_EQ(booked, "") << "what is long past";
}

} // namespace
