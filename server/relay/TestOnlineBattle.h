#pragma once

#include "battle/online/GameClientWaitingForBattleSettings.h"
#include "battle/online/HeadlessOnlineBattle.h"
#include "battle/runtime/TestMatch.h"
#include "battle/runtime/TimeProviders.h"
#include "platform/base/Random.h"
#include "platform/net/MemoryNetwork.h"
#include "platform/net/PoorNetwork.h"
#include "server/relay/BattleRelay.h"
#include "server/relay/TestDamage.h"
#include "server/relay/TestPass.h"
#include "simulation/StateHash.h"

namespace ZUB
{

// Presses random inputs.
class WildPlayer final : public IBattleAIUpdater
{
public:
    WildPlayer(IPlayerInputs& presses, std::uint64_t seed) : _presses(presses), _random(seed) { Press(0); }

    void Update(const BattleModel& /*battleModel*/) override
    {
        if (_random.Range(0, 12) == 0)
            _last = _random.Range(0, 23);
        else if (_last != static_cast<int>(GameInputActions::Guard))
            _last = 0;
        Press(_last);
    }
    bool NeedsForecasts() const override { return false; }

private:
    void Press(int input) { _presses.SetInput(_presses.InputCount(), input); }

    IPlayerInputs& _presses;
    Platform::Random _random;
    int _last = 0;
};

// One of the two clients. It runs when its next frame is due.
struct TestGame
{
    TestGame(Platform::MemoryNetwork& memory, const Platform::NetworkQuality& quality, int slot, std::uint64_t seed)
        : memory(memory), network(memory, quality, seed), slot(slot), seed(seed)
    {}

    void Connect(int port, std::uint32_t pass)
    {
        passes.pass = pass;
        client.Connect({"", port});
    }
    void SetFrameRate(int rate)
    {
        frameRate = rate;
        match.frameLoop.SetTargetFrameRate(rate);
    }

    void Step()
    {
        if (memory.time < nextFrame || isLost || hasLeft)
            return;
        nextFrame += 1.0 / frameRate;
        time.time = static_cast<float>(memory.time);
        match.frameLoop.Step(1.0 / frameRate);
        if (!battle)
            WaitForSettings();
        else if (memory.time >= loadedAt)
            Play();
    }

    void WaitForSettings()
    {
        client.Service(&waiting);
        client.FlushSend();
        if (!waiting.BattleSettings())
            return;
        battle.emplace(client, time, match.frameLoop, match.jobs, slot);
        battle->SetPlayer(std::make_unique<WildPlayer>(*battle->Presses().GetPlayerInputs(slot), seed));
        battle->Model().CreateBattleModel({}, TestContent::Settings{}, battle->BattleInputs(), match.database, match);
        confirmed = battle->Model().TickConfirmed().Subscribe(
            [this](const auto& tick) { hashes.push_back(StateHash(tick.battleModel.BattleState())); });
        loadedAt = memory.time + loadingTime;
    }

    void Play()
    {
        if (!std::exchange(isReady, true))
            battle->SetReadyToStart();
        try
        {
            battle->Frame();
        }
        catch (const GameServerLost&)
        {
            isLost = true;
            lostAt = memory.time;
        }
        if (battle->HasStarted() && startedAt == 0)
            startedAt = memory.time;
        if (battle->FinalState())
            Leave();
    }

    void Leave()
    {
        client.Dispose();
        hasLeft = true;
    }

    Platform::MemoryNetwork& memory;
    Platform::PoorNetwork network;
    const int slot;
    const std::uint64_t seed;
    int frameRate = 60;
    double loadingTime = 0;
    double nextFrame = 0;

    TestMatch match;
    ManualTimeProvider time;
    TestPass passes;
    DamagingNetwork damagingNetwork{network, seed};
    GameClient client{damagingNetwork, passes};
    GameClientWaitingForBattleSettings waiting;
    std::optional<HeadlessOnlineBattle> battle;
    Platform::DisposableHandle confirmed;

    double loadedAt = 0;
    bool isReady = false;
    double startedAt = 0;
    bool hasLeft = false;
    bool isLost = false;
    double lostAt = 0;
    std::vector<std::uint64_t> hashes; // the state's hash after each confirmed tick
};

// A relay and two clients, on an in-memory network with simulated time.
struct TestOnlineBattle
{
    explicit TestOnlineBattle(const Platform::NetworkQuality& quality = {}, std::uint64_t seed = 1)
        : games{TestGame(network, quality, 0, 2 * seed), TestGame(network, quality, 1, 2 * seed + 1)}
    {
        relay->onBattleEnded = [this](const RelayedBattle& battle) { ended.push_back(battle); };
        BattleSettingsMessage settings;
        settings.arena = "Forest";
        settings.playerIds = {"ada", "bo"};
        passes = relay->StartBattle(settings);
    }

    void Connect()
    {
        for (std::size_t slot = 0; slot < 2; slot++)
            games[slot].Connect(relay->Port(), passes[slot]);
    }

    void Run(double seconds)
    {
        constexpr double k_step = 0.002;
        for (const double end = network.time + seconds; network.time < end; network.time += k_step)
        {
            if (relay && !isRelayKilled)
                relay->Update();
            for (TestGame& game : games)
                game.Step();
        }
    }

    // The number of confirmed ticks before the clients' first desync, or all common ticks if there was none.
    std::size_t AgreedTicks() const
    {
        const auto& [a, b] = games;
        return static_cast<std::size_t>(std::ranges::mismatch(a.hashes, b.hashes).in1 - a.hashes.begin());
    }
    std::size_t CommonTicks() const { return std::min(games[0].hashes.size(), games[1].hashes.size()); }

    Platform::MemoryNetwork network;
    std::unique_ptr<BattleRelay> relay = std::make_unique<BattleRelay>(network, 9000);
    bool isRelayKilled = false;
    std::array<std::uint32_t, 2> passes{};
    std::vector<RelayedBattle> ended;
    std::array<TestGame, 2> games;
};

} // namespace ZUB
