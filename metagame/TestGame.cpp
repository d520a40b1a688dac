#include "metagame/TestGame.h"

#include "metagame/PlayerData.h"
#include "metagame/PlayerInventory.h"
#include "metagame/PlayFabPlayerStore.h"
#include "metagame/TitleCatalog.h"
#include "metagame/TitleData.h"
#include "metagame/ZUBPlayFabApi.h"
#include "platform/base/Bin.h"
#include "platform/container/ScopeBuilder.h"
#include "propagator/NodeGraphUpdater.h"
#include "services/local/TestEconomy.h"

namespace ZUB
{

void BackendSpy::Handle(const std::string& ticket, BackendRequest request, Reply reply)
{
    requests.push_back(request);
    if (onRequest)
        onRequest(request);
    if (const auto* function = std::get_if<ExecuteFunctionRequest>(&request))
        if (const auto answer = answers.find(function->functionName); answer != answers.end())
            return reply(ExecuteFunctionRequest::Answer{answer->second});
    if (changePlayer)
    {
        reply = [reply = std::move(reply), change = changePlayer](BackendReply answer) {
            if (auto* player = std::get_if<GetPlayerInfoRequest::Answer>(&answer))
                change(*player);
            reply(std::move(answer));
        };
    }
    _backend.Handle(ticket, std::move(request), std::move(reply));
}

std::vector<nlohmann::ordered_json> BackendSpy::Calls(const std::string& function) const
{
    std::vector<nlohmann::ordered_json> calls;
    for (const auto& request : All<ExecuteFunctionRequest>())
        if (request.functionName == function)
            calls.push_back(nlohmann::ordered_json::parse(request.parameter));
    return calls;
}

TestGame::TestGame(const std::string& databasePath, DateTime now)
    : backend(
          {.databasePath = databasePath,
           .contentFolder = k_testEconomy,
           .shopKeyPath = folder.File("shop.key"),
           .tokens = tokens,
           .hasThread = false},
          frames)
{
    frames.SetUtcNow(now);
    Open();
    Await(client.Call(LoginWithCustomIDRequest{"device"}));
    Await(api->GetFullPlayerInfo());
    spy.requests.clear();
}

TestGame::~TestGame()
{
    Close();
    Platform::Bin::Empty();
}

void TestGame::Open()
{
    scope = Platform::Scope::Create("Game", [this](Platform::ScopeBuilder& builder) {
        builder.RegisterInstance(std::ref(frames));
        builder.RegisterInstance(std::ref(graph.graph));
        builder.RegisterInstance(std::ref(client));
        builder.RegisterInstance(std::ref(analytics));
        builder.RegisterInstance(Propagator::PriorityInterval(1000, 9000));
        builder.Register<NodeGraphUpdater>().AsEntryPoint();
        builder.Register<TitleData>().As<ITitleData, IObservableTitleData>();
        builder.Register<TitleCatalog>().As<ITitleCatalog, IObservableTitleCatalog>();
        builder.Register<PlayerData>().As<IPlayerData, IObservablePlayerData>();
        builder.Register<PlayerInventory>().As<IPlayerInventory, IObservablePlayerInventory>();
        builder.Register<PlayFabPlayerStore>().As<IPlayFabPlayerStore, IObservablePlayerStore>();
        builder.Register<ZUBPlayFabApi>().As<IZUBAppApi, IZUBEventApi, IObservableZUBApi>().AsEntryPoint();
    });
    api = scope->Resolve<IZUBAppApi>().get();
    player = scope->Resolve<IPlayerData>().get();
    inventory = scope->Resolve<IPlayerInventory>().get();
}

void TestGame::Pass(double seconds)
{
    constexpr double k_frame = 1.0 / 60;
    for (double passed = 0; passed < seconds; passed += k_frame)
        frames.Step(k_frame);
}

void TestGame::Finish(const Platform::AnyTask& task)
{
    for (int frame = 0; !task.HasEnded() && frame < 100'000; ++frame)
        Pass(1.0 / 60);
    if (task.IsFailed())
        std::rethrow_exception(task.Exception());
    if (!task.IsCompleted())
        throw std::runtime_error("The task didn't end, or was cancelled");
}

} // namespace ZUB
