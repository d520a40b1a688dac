#include "server/lobby/Referee.h"

#include "battle/content/AssetsDatabase.h"
#include "battle/content/BattleSimulationDatabasesCreator.h"
#include "battle/online/GameClient.h"
#include "battle/runtime/BattleTokens.h"
#include "battle/runtime/HeadlessBattle.h"
#include "battle/runtime/ScoreAIUpdater.h"
#include "platform/assets/Assets.h"
#include "platform/base/Jobs.h"
#include "platform/base/Random.h"
#include "platform/frame/FrameLoop.h"
#include "platform/net/MemoryNetwork.h"
#include "server/relay/BattleRelay.h"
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
    // A battle between a strong and a weak AI, as the relay would have recorded it.
    RelayedBattle Play(std::uint32_t id)
    {
        RelayedBattle battle{.id = id, .isRanked = true};
        battle.settings.playerIds = {"master", "apprentice"};
        for (PlayerProperties& player : battle.settings.players)
        {
            player.seed = 7;
            for (const char* card : {"AxeKick", "DynamicEntry", "EnergyBall", "SpinKick"})
                player.deck.push_back({card});
        }
        battle.settings.players[0].trophies = 340;
        battle.settings.players[1].trophies = 310;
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
        battle.knownTicks = {end, end};
        return battle;
    }

    static ExecuteFunctionRequest Claim(const std::string& key, const std::string& result = "Victory")
    {
        const nlohmann::json arguments{{"IdempotencyKey", key}, {"ResultType", result}, {"DailyTrainingProgress", 600}};
        return {"BattleFinished", arguments.dump()};
    }
    // The report that an honest client sends.
    ExecuteFunctionRequest HonestClaim(const std::string& key, const RelayedBattle& battle, int player) const
    {
        const nlohmann::json arguments{
            {"IdempotencyKey", key},
            {"ResultType", result.winnerId == player ? "Victory" : "Defeat"},
            {"DailyTrainingProgress",
             CountBattleTokens(ToBattleSettings(battle.settings), result.GetScoreData(player), player)},
            {"OpponentTrophies", battle.settings.players.at(static_cast<std::size_t>(1 - player)).trophies}};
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
    static std::multiset<std::string> LinesIn(const std::string& text)
    {
        std::istringstream stream(text);
        std::multiset<std::string> lines;
        for (std::string line; std::getline(stream, line);)
            lines.insert(line);
        return lines;
    }
    std::unique_ptr<Referee> MakeReferee(double now)
    {
        return std::make_unique<Referee>(
            folder.File("battles.json"),
            [this](const std::string& playerId, const ExecuteFunctionRequest& report) { Book(playerId, report); }, now);
    }
    void Book(const std::string& playerId, const ExecuteFunctionRequest& report)
    {
        if (keys.insert(nlohmann::json::parse(report.parameter).at("IdempotencyKey")).second)
            booked += playerId + ": " + ResultIn(report) + "\n";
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
    const auto defeat = referee->Correct("apprentice", Claim("a"), {battle}, 100);
    EXPECT_EQ(ResultIn(defeat), "Defeat");
    EXPECT_EQ(TokensIn(defeat), CountBattleTokens(ToBattleSettings(battle.settings), result.GetScoreData(1), 1));
    EXPECT_EQ(booked, "master: Victory\napprentice: Defeat\n") << "whether the master reports it or not";
    EXPECT_EQ(referee->Correct("apprentice", Claim("a"), {battle}, 101).parameter, defeat.parameter) << "asked again";
    EXPECT_THROW(referee->Correct("apprentice", Claim("b"), {battle}, 102), BackendException)
        << "no battle is so short";

    referee->End(battle, 110);
    referee->Update(3000);
    EXPECT_LT(TokensIn(referee->Correct("master", Claim("c"), {}, 3000)), 600) << "it is this battle's report";
    EXPECT_EQ(booked, "master: Victory\napprentice: Defeat\n");
    EXPECT_EQ(ResultIn(referee->Correct("apprentice", Claim("d"), {}, 3000)), "Victory") << "over a machine";
}

TEST_F(RefereeTest, APlayerWhoLoadsAnewHasNothingToReport)
{
    referee->End(Play(1), 100); // the apprentice's client is killed while it shows the result
    referee->NoteLoad("apprentice", 110);
    EXPECT_EQ(ResultIn(referee->Correct("apprentice", Claim("a"), {}, 150)), "Victory") << "over a machine";
    EXPECT_LT(TokensIn(referee->Correct("master", Claim("b"), {}, 150)), 600);

    booked.clear();
    RelayedBattle battle = Play(2);
    battle.knownTicks[1] -= 300; // the apprentice's client was killed five seconds before the end
    referee->NoteLoad("apprentice", 998);
    referee->End(battle, 1000);
    EXPECT_EQ(booked, "master: Victory\napprentice: Defeat\n");
    EXPECT_EQ(ResultIn(referee->Correct("apprentice", Claim("c"), {}, 1000)), "Victory") << "over a machine";
}

TEST_F(RefereeTest, ALateReportIsOfNoSecondBattle)
{
    const RelayedBattle battle = Play(1);
    referee->End(battle, 100);
    referee->NoteLoad("apprentice", 101); // by a second client, or because an earlier request had failed
    const auto report = HonestClaim("a", battle, 1);
    const auto recorded = referee->Correct("apprentice", report, {}, 102);
    EXPECT_NE(recorded.parameter, report.parameter);

    referee->NoteLoad("apprentice", 103);
    EXPECT_EQ(referee->Correct("apprentice", Claim("b"), {}, 150).parameter, Claim("b").parameter) << "over a machine";
    EXPECT_EQ(referee->Correct("apprentice", report, {}, 200).parameter, recorded.parameter) << "a delayed copy";
}

TEST_F(RefereeTest, ABattleThatThePlayerHasLeftDoesntHideTheNext)
{
    RelayedBattle left = Play(1);
    const RelayedBattle next = left;
    left.id = 2;
    left.seconds += 500; // the opponent has stayed connected, and never reported the battle
    left.knownTicks[1] = 100;
    const auto report = HonestClaim("a", next, 1);
    EXPECT_NE(referee->Correct("apprentice", report, {next, left}, 1000).parameter, report.parameter);
}

// Reports come late, repeatedly or never; clients are killed or fight the AI; the server restarts.
TEST_F(RefereeTest, EachBattleCountsOnceInAnyOrderOfEvents)
{
    RelayedBattle battle = Play(1);
    const int end = battle.knownTicks[0];
    Platform::Random random(1);
    const auto isOneIn = [&](int count) { return random.Range(0, count) == 0; };
    double now = 1000;
    std::vector<RelayedBattle> running;
    const auto pass = [&](double seconds) {
        now += seconds;
        for (RelayedBattle& relayed : running)
            relayed.seconds += seconds;
    };
    const auto report = [&](const std::string& player, const ExecuteFunctionRequest& claim) {
        do
        {
            pass(1);
            Book(player, referee->Correct(player, claim, running, now));
            if (isOneIn(5))
            {
                running.clear();
                referee = MakeReferee(now);
            }
        } while (isOneIn(3));
    };

    for (std::uint32_t id = 1; id <= 200; ++id)
    {
        SCOPED_TRACE(id);
        booked.clear();
        std::string expected = "apprentice: Defeat\nmaster: Victory\n";
        battle.id = id;
        for (const std::size_t slot : {0, 1})
        {
            referee->NoteLoad(battle.settings.playerIds[slot], now += 1);
            battle.settings.players[slot].trophies = static_cast<int>(id);
            battle.knownTicks[slot] = slot == id % 2 && isOneIn(3) ? random.Range(0, end) : end; // one may be killed
        }
        now += battle.seconds;
        running = {battle};
        const auto relayEnds = [&] {
            for (const RelayedBattle& relayed : std::exchange(running, {}))
                referee->End(relayed, now);
        };
        for (const int player : {static_cast<int>(id / 2 % 2), static_cast<int>(1 - id / 2 % 2)})
        {
            const std::string& name = battle.settings.playerIds.at(static_cast<std::size_t>(player));
            const std::string key = name + std::to_string(id);
            if (isOneIn(3))
                relayEnds();
            const bool isKilled = battle.knownTicks.at(static_cast<std::size_t>(player)) < end;
            if (!isKilled)
                report(name, HonestClaim(key, battle, player));
            if (isKilled || isOneIn(3))
            {
                pass(1);
                referee->NoteLoad(name, now);
                pass(15);
                report(name, Claim(key + " AI", "Draw"));
                expected += name + ": Draw\n";
            }
        }
        relayEnds();
        ASSERT_EQ(LinesIn(booked), LinesIn(expected));
    }
}

// A client that sends one player's recorded inputs, and leaves once the battle is over.
class Replay
{
public:
    Replay(Platform::INetwork& network, const BattleRelay& relay, std::uint32_t pass, int slot, RelayedBattle played)
        : _driver(network.CreateDriver()), _connection(_driver->Connect({"", relay.Port()}, pass)), _slot(slot),
          _played(std::move(played))
    {
        Send(GameMessageCode::Ready, Platform::Delivery::Reliable, [](auto&) {});
    }

    void Frame()
    {
        if (_hasLeft)
            return;
        while (const auto event = _driver->NextEvent())
            if (event->type == Platform::NetworkEvent::Type::Data)
                Hear(event->data);
        const auto& inputs = _played.inputs[static_cast<std::size_t>(_slot)];
        ClientGameInput message{.confirmedCounts = _known, .localSlot = _slot, .messageId = _messageId++};
        const int first = message.inputs.firstIndex = _known[static_cast<std::size_t>(_slot)];
        for (int i = first; i < std::min(static_cast<int>(_time * 60) + 1, _end); ++i)
            message.inputs.inputs.push_back(inputs[static_cast<std::size_t>(i) % inputs.size()]);
        Send(GameMessageCode::ClientGameInput, Platform::Delivery::Unreliable, [&](auto& writer) {
            message.Write(writer);
        });
        if (std::ranges::min(_known) >= _end)
            Leave();
    }
    // Repeats the inputs until the battle has lasted this long, for a player whose opponent has left.
    void GoOn(double seconds) { _end = static_cast<int>(seconds * 60); }
    void Leave()
    {
        if (!std::exchange(_hasLeft, true))
            _driver->Disconnect(_connection);
    }

private:
    void Send(GameMessageCode code, Platform::Delivery delivery, const DataStreamProvider& payload)
    {
        Platform::PacketWriter writer;
        writer.Byte(static_cast<std::uint8_t>(code));
        payload(writer);
        _driver->Send(_connection, delivery, writer.Written());
    }
    void Hear(const std::vector<std::uint8_t>& data)
    {
        Platform::PacketReader reader(data);
        const auto code = static_cast<GameMessageCode>(reader.Byte());
        if (code == GameMessageCode::ClientGameInputAck)
            _time = ClientGameInputAck::Read(reader).value().serverTime;
        else if (code == GameMessageCode::ServerGameInput)
            for (const auto news = ServerGameInput::Read(reader).value(); const std::size_t slot : {0, 1})
                _known[slot] = std::max(_known[slot], news.players[slot].EndIndex());
    }

    const std::unique_ptr<Platform::INetworkDriver> _driver;
    const Platform::ConnectionId _connection;
    const int _slot;
    const RelayedBattle _played;
    int _end = static_cast<int>(_played.inputs[0].size());
    std::array<int, 2> _known{};
    int _messageId = 0;
    float _time = -1;
    bool _hasLeft = false;
};

// Plays RefereeTest's battle over the network.
class OnlineRefereeTest : public RefereeTest
{
protected:
    OnlineRefereeTest()
    {
        relay.onBattleEnded = [this](const RelayedBattle& battle) { referee->End(battle, network.time); };
    }
    void Run(double seconds)
    {
        for (const double end = network.time + seconds; network.time < end; network.time += 1 / 60.0)
        {
            master.Frame();
            apprentice.Frame();
            relay.Update();
        }
    }
    ExecuteFunctionRequest Report(const std::string& player, const std::string& key)
    {
        auto battles = relay.FindBattles(player);
        relay.Update();
        return referee->Correct(player, Claim(key), battles.get(), network.time);
    }

    Platform::MemoryNetwork network;
    BattleRelay relay{network, 9000};
    const RelayedBattle played = Play(1);
    const std::array<std::uint32_t, 2> passes = relay.StartBattle(played.settings, true);
    Replay master{network, relay, passes[0], 0, played};
    Replay apprentice{network, relay, passes[1], 1, played};
};

TEST_F(OnlineRefereeTest, WhoLeavesIsBeatenAndReportsOtherBattles)
{
    Run(15);
    apprentice.Leave();
    constexpr double k_longest = 200;
    master.GoOn(k_longest);
    Run(15);
    EXPECT_EQ(TokensIn(Report("apprentice", "a")), 600) << "over a machine, while the master still fights";
    Run(k_longest);
    EXPECT_EQ(booked, "master: Victory\napprentice: Defeat\n");
    EXPECT_EQ(TokensIn(Report("apprentice", "b")), 600);
    EXPECT_LT(TokensIn(Report("master", "c")), 600);
}

TEST_F(OnlineRefereeTest, AServerThatStoodStillBooksNothing)
{
    Run(20);
    network.time += 16;
    master.Leave();
    apprentice.Leave();
    Run(played.seconds);
    EXPECT_EQ(booked, "");
    EXPECT_EQ(TokensIn(Report("master", "a")), 600) << "over a machine";
}

TEST_F(RefereeTest, AServerThatDiesLosesNoBattleAndBooksNoneTwice)
{
    const RelayedBattle battle = Play(1);
    const auto defeat = referee->Correct("apprentice", Claim("a"), {battle}, 100);
    const std::string all = booked;
    referee = MakeReferee(5);
    EXPECT_EQ(referee->Correct("apprentice", HonestClaim("a", battle, 1), {}, 6).parameter, defeat.parameter)
        << "asked again";
    EXPECT_NE(
        referee->Correct("master", HonestClaim("b", battle, 0), {}, 7).parameter,
        HonestClaim("b", battle, 0).parameter);
    EXPECT_EQ(booked, all);

    // Simulates that the server was killed after writing the file, but before recording the results.
    keys.clear();
    booked.clear();
    referee = MakeReferee(5);
    EXPECT_EQ(booked, "apprentice: Defeat\nmaster: Victory\n");
    EXPECT_NO_THROW(referee->Correct("apprentice", Claim("c"), {}, 6)) << "fought while there was no server";

    referee->Update(4000);
    keys.clear();
    booked.clear();
    referee = MakeReferee(5);
    EXPECT_EQ(booked, "") << "what is long past";
}

} // namespace
