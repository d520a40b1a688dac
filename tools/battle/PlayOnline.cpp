#include "tools/battle/PlayOnline.h"

#include "battle/content/AssetsDatabase.h"
#include "battle/content/BattleContent.h"
#include "battle/content/BattleSimulationDatabasesCreator.h"
#include "battle/online/GameClientWaitingForBattleSettings.h"
#include "battle/online/HeadlessOnlineBattle.h"
#include "battle/runtime/HeadlessBattle.h"
#include "battle/runtime/TimeProviders.h"
#include "metagame/MatchmakerUtils.h"
#include "platform/assets/Assets.h"
#include "platform/base/Jobs.h"
#include "platform/base/Log.h"
#include "platform/base/Random.h"
#include "platform/base/Text.h"
#include "platform/frame/FrameLoop.h"
#include "platform/net/ENetNetwork.h"
#include "platform/net/PoorNetwork.h"
#include "services/BackendClient.h"
#include "services/local/LocalDevice.h"
#include "services/remote/RemoteBackend.h"
#include "services/remote/RemoteMatchmaking.h"
#include "services/remote/RemoteServer.h"
#include "tools/battle/Arguments.h"
#include "tools/battle/BattleStory.h"
#include "tools/battle/Outcome.h"
#include "tools/battle/Players.h"

#include <algorithm>
#include <chrono>
#include <ostream>
#include <thread>

using namespace ZUB;

namespace
{

// Steps the frame loop in real time, as the app does.
class Frames
{
public:
    explicit Frames(Platform::FrameLoop& loop) : _loop(loop) {}

    void Next()
    {
        constexpr auto k_frame = std::chrono::nanoseconds(std::chrono::seconds(1)) / 60;
        std::this_thread::sleep_until(_last + k_frame);
        const auto now = Clock::now();
        _loop.Step(std::chrono::duration<double>(now - std::exchange(_last, now)).count());
    }

    template <typename T>
    T End(const Platform::Task<T>& task)
    {
        while (!task.HasEnded())
            Next();
        return task.Result();
    }

private:
    using Clock = std::chrono::steady_clock;

    Platform::FrameLoop& _loop;
    Clock::time_point _last = Clock::now();
};

// Signs in as the game does on the same device, and looks for somebody to fight.
Platform::NetworkEndpoint FindOpponent(
    LocalDevice& device, const std::shared_ptr<RemoteServer>& server, IMatchmaking& matchmaking,
    Platform::FrameLoop& loop, Frames& frames)
{
    RemoteBackend backend(server);
    BackendClient client(backend, loop);
    const auto signIn = frames.End(
        client.Call(LoginWithAndroidDeviceIDRequest{device.Model(), device.OperatingSystem(), device.UniqueId()}));
    const auto match = frames.End(MatchmakerUtils(matchmaking, loop).Matchmake({signIn.playerId}, 0, {}));
    if (match.result != MatchmakerPollingResult::Success)
        throw std::runtime_error("There is no opponent: " + match.resultMessage);
    return {match.ip, match.port};
}

BattleSettings WaitForSettings(GameClient& client, const std::string& playerId, int& slot, Frames& frames)
{
    GameClientWaitingForBattleSettings waiting;
    while (!waiting.BattleSettings())
    {
        frames.Next();
        client.Service(&waiting);
        client.ThrowIfLost();
        client.FlushSend();
    }
    slot = static_cast<int>(std::ranges::find(waiting.PlayerIds(), playerId) - waiting.PlayerIds().begin());
    if (slot > 1)
        throw std::runtime_error("The game server has begun a battle of others.");
    return *waiting.BattleSettings();
}

} // namespace

void PlayOnline(const Arguments& arguments, const std::array<std::string, 2>& names, std::ostream& out)
{
    Platform::Log::SetSink([](const auto&) {}); // no log, because errors are reported at the end

    Platform::FrameLoop loop;
    Frames frames(loop);
    Platform::Jobs jobs;
    Platform::Assets assets(loop, jobs);
    RegisterBattleContent(assets, OpenBattleContent());

    const OnlineArguments& online = arguments.online;
    const std::string deviceFolder = online.dataFolder + "/devices/" + online.device;
    LocalDevice device(deviceFolder);
    const ServerAddress address = *ParseServerAddress(online.server);
    const auto server = RemoteServer::Create(
        {.address = address,
         .folder = Platform::Format("{0}/servers/{1} {2}", deviceFolder, address.host, address.port)},
        loop);
    RemoteMatchmaking matchmaking(server);
    const auto endpoint = FindOpponent(device, server, matchmaking, loop, frames);

    Platform::ENetNetwork network;
    Platform::PoorNetwork poorNetwork(network, online.network);
    GameClient client(poorNetwork, matchmaking);
    client.Connect(endpoint);
    int slot = 0;
    const BattleSettings settings = WaitForSettings(client, server->playerId, slot, frames);
    AssetsDatabase database(assets);
    PreloadNow(database, settings.battleDefinition, loop);

    const EngineRealtimeProvider time;
    HeadlessOnlineBattle battle(client, time, loop, jobs, slot);
    Platform::Random random(static_cast<std::uint64_t>(arguments.seed));
    battle.SetPlayer(MakePlayer(battle.Presses(), slot, "--player", arguments.players[0], random));
    battle.Model().CreateBattleModel(
        settings.battleDefinition, settings.battleInitialSettings, battle.BattleInputs(), database,
        BattleSimulationDatabasesCreator());

    BattleStory story(database, names, out);
    Platform::DisposableHandle telling;
    if (!arguments.isQuiet)
    {
        Introduce(settings.battleDefinition, names, out);
        telling = battle.Model().TickConfirmed().Subscribe([&](const auto& tick) { story.Tell(tick.battleModel); });
    }
    battle.SetReadyToStart();
    while (!battle.FinalState())
    {
        frames.Next();
        battle.Frame();
    }
    out << Outcome(*battle.FinalState()) << '\n' << std::flush;
}
