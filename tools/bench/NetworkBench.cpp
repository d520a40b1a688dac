#include "battle/content/BattleSettings.h"
#include "battle/online/TransportInputAndTimeUpdater.h"
#include "battle/runtime/ClientServerPlayerInputs.h"
#include "battle/runtime/LocalPlayerInputUpdater.h"
#include "battle/runtime/TimeProviders.h"
#include "platform/base/WaitFor.h"
#include "platform/frame/FrameLoop.h"
#include "platform/net/ENetNetwork.h"
#include "server/lobby/BattleJudge.h"
#include "server/relay/BattleRelay.h"
#include "server/relay/TestPass.h"
#include "tools/bench/Benches.h"
#include "tools/bench/Harness.h"
#include "tools/bench/Sandbox.h"

#include <algorithm>
#include <atomic>
#include <thread>

namespace Bench
{
namespace
{

using namespace ZUB;

constexpr double k_frame = 1.0 / 60;
// Seconds from "ready" to the first input. The relay's countdown takes 0.1 s longer, so that inputs arrive before their
// tick.
constexpr double k_countdown = 4.9;

// Runs the relay on a thread of its own, as a server does.
class Server
{
public:
    explicit Server(Platform::INetwork& network) : relay(network, 0)
    {
        _thread = std::thread([this] {
            while (!_hasStopped)
                relay.Update(2);
        });
    }
    ~Server()
    {
        _hasStopped = true;
        _thread.join();
    }

    BattleRelay relay;

private:
    std::atomic<bool> _hasStopped = false;
    std::thread _thread;
};

// A client's network code, without the rest of the game.
class Client
{
public:
    Client(Platform::INetwork& network, const BattleRelay& relay, std::uint32_t pass, int slot)
        : _client(network, _passes), _settings{slot}, _transport(_time, _inputs, _client, _settings, _frames),
          _player(*_inputs.GetPlayerInputs(slot))
    {
        _passes.pass = pass;
        _client.Connect({"", relay.Port()});
    }

    void SetReady() { _transport.SetReadyToStart(); }
    int Frame()
    {
        const int frame = _transport.UpdateAndGetAdjustedTime().frame;
        _player.Update(frame);
        _transport.SendMessages();
        return frame;
    }
    int Confirmed() const { return _inputs.GetFirstUnconfirmedIndex(); }

private:
    TestPass _passes;
    GameClient _client;
    const BattleLocalSettings _settings;
    EngineRealtimeProvider _time;
    Platform::FrameLoop _frames;
    ClientServerBattleInputs _inputs;
    TransportInputAndTimeUpdater _transport;
    LocalPlayerInputUpdater _player;
};

void MeasureClient(Platform::INetwork& network)
{
    Server server(network);
    const auto passes = server.relay.StartBattle({});
    Client client(network, server.relay, passes[0], 0);
    Client other(network, server.relay, passes[1], 1);
    const auto frame = [&] {
        std::this_thread::sleep_for(std::chrono::milliseconds(4));
        other.Frame();
    };
    for (int i = 0; i < 100; i++)
    {
        frame();
        client.Frame();
    }
    client.SetReady();
    other.SetReady();
    do
        frame();
    while (client.Frame() < 60);

    std::vector<double> times;
    for (int i = 0; i < Runs(500); i++)
    {
        frame();
        const double start = network.Now();
        client.Frame();
        times.push_back(network.Now() - start);
    }
    Platform::WaitFor(
        "the server to confirm inputs", [&] { return client.Confirmed() > 60; },
        [&] {
            frame();
            client.Frame();
        });
    const auto middle = times.begin() + std::ssize(times) / 2;
    std::ranges::nth_element(times, middle);
    Row("a client's frame", *middle * 1e6, "us", 30);
}

// A minimal client, which sends its inputs in time, and measures when the opponent's inputs arrive.
class Finger
{
public:
    Finger(Platform::INetwork& network, const BattleRelay& relay, std::uint32_t pass, std::size_t slot)
        : _network(network), _driver(network.CreateDriver()),
          _connection(_driver->Connect({"127.0.0.1", relay.Port()}, pass)), _slot(slot)
    {}

    void SetReady()
    {
        Platform::PacketWriter writer;
        writer.Byte(static_cast<std::uint8_t>(GameMessageCode::Ready));
        _driver->Send(_connection, Platform::Delivery::Reliable, writer.Written());
    }

    void Press()
    {
        _pressedAt.push_back(_network.Now());
        ClientGameInput message{_confirmed, static_cast<int>(_slot), _messageId++, {_confirmed[_slot]}};
        message.inputs.inputs.resize(std::min<std::size_t>(_pressedAt.size() - _confirmed[_slot], k_maxInputsToSend));
        Platform::PacketWriter writer;
        writer.Byte(static_cast<std::uint8_t>(GameMessageCode::ClientGameInput));
        message.Write(writer);
        _driver->Send(_connection, Platform::Delivery::Unreliable, writer.Written());
        _driver->Flush();
    }

    void Listen(const Finger& other, std::vector<double>& delays)
    {
        _driver->Update();
        while (const auto event = _driver->NextEvent())
        {
            Platform::PacketReader reader(event->data);
            if (reader.Byte() != static_cast<std::uint8_t>(GameMessageCode::ServerGameInput))
                continue;
            const auto news = ServerGameInput::Read(reader);
            for (std::size_t slot = 0; news && slot < 2; slot++)
                for (int& known = _confirmed[slot]; known < news->players[slot].EndIndex(); known++)
                    if (slot != _slot && known < std::ssize(other._pressedAt))
                        delays.push_back(_network.Now() - other._pressedAt[static_cast<std::size_t>(known)]);
        }
    }

private:
    Platform::INetwork& _network;
    std::unique_ptr<Platform::INetworkDriver> _driver;
    const Platform::ConnectionId _connection;
    const std::size_t _slot;
    int _messageId = 0;
    std::array<int, 2> _confirmed{};
    std::vector<double> _pressedAt;
};

BattleSettingsMessage UsualSettings(int battle)
{
    const std::string id = std::to_string(battle);
    BattleSettingsMessage settings{.playerIds = {id, id + "'s opponent"}};
    for (PlayerProperties& player : settings.players)
        for (const char* const card : {"AxeKick", "DynamicEntry", "EnergyBall", "SpinKick"})
            player.deck.push_back({card});
    return settings;
}

// Re-simulates battles in the background, as a server does when they end. Does so ten times as often as a server with
// 50 concurrent one-minute battles.
class Judging
{
public:
    explicit Judging(BattleRelay& relay)
        : _thread([&relay, this](const std::stop_token& stop) {
              BattleJudge judge;
              for (; !stop.stop_requested(); ++_count)
              {
                  judge.Judge(relay.FindBattles("0").get().at(0));
                  std::this_thread::sleep_for(std::chrono::milliseconds(120));
              }
          })
    {}

    int Count() const { return _count; }

private:
    std::atomic<int> _count = 0;
    std::jthread _thread;
};

void MeasureServer(Platform::INetwork& network)
{
    const int battleCount = Runs(50);
    const int frameCount = IsTimed() ? 200 : 20;
    Server server(network);
    std::vector<std::array<Finger, 2>> battles;
    for (int i = 0; i < battleCount; i++)
    {
        const auto passes = server.relay.StartBattle(UsualSettings(i));
        battles.push_back({Finger(network, server.relay, passes[0], 0), Finger(network, server.relay, passes[1], 1)});
    }
    std::vector<double> delays;
    const auto listen = [&] {
        for (auto& [a, b] : battles)
        {
            a.Listen(b, delays);
            b.Listen(a, delays);
        }
    };
    const auto pass = [&](double seconds) {
        for (const double end = network.Now() + seconds; network.Now() < end;)
        {
            listen();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
    };
    pass(0.5);
    for (auto& [a, b] : battles)
    {
        a.SetReady();
        b.SetReady();
    }
    pass(k_countdown);

    const Judging judging(server.relay);
    // Spreads the battles' inputs evenly over each frame.
    double next = network.Now();
    for (int frame = 0; frame < frameCount; frame++)
        for (auto& [a, b] : battles)
        {
            a.Press();
            b.Press();
            next += k_frame / battleCount;
            do
                listen();
            while (network.Now() < next);
        }
    pass(0.1);
    Check(std::ssize(delays) > 2 * battleCount * frameCount * 3 / 4, "inputs reach the other player");
    Platform::WaitFor("a battle to be judged", [&] { return judging.Count() > 0; }, listen);
    const auto slowest = delays.begin() + std::ssize(delays) * 99 / 100;
    std::ranges::nth_element(delays, slowest);
    Row("50 battles: 99 of 100 inputs reach the other player within", *slowest * 1e3, "ms", 4);
}

} // namespace

void Network()
{
    Heading("Network");
    const Sandbox sandbox;
    Platform::ENetNetwork network;
    MeasureClient(network);
    MeasureServer(network);
}

} // namespace Bench
