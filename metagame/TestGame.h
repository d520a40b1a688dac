#pragma once

#include "metagame/IPlayerData.h"
#include "metagame/IPlayerInventory.h"
#include "metagame/IZUBApi.h"
#include "metagame/PlayerData.h"
#include "metagame/PlayerInventory.h"
#include "metagame/PlayFabPlayerStore.h"
#include "metagame/TitleCatalog.h"
#include "metagame/TitleData.h"
#include "metagame/ZUBPlayFabApi.h"
#include "platform/base/Bin.h"
#include "platform/base/LogCapture.h"
#include "platform/container/ScopeBuilder.h"
#include "propagator/NodeGraphUpdater.h"
#include "propagator/TestGraph.h"
#include "services/Analytics.h"
#include "services/BackendClient.h"
#include "services/FaultyBackend.h"
#include "services/local/LocalBackend.h"
#include "services/local/TestFolder.h"

#include <nlohmann/json.hpp>

namespace ZUB
{

// For tests: notes what the game asks, and may answer in the backend's place.
class BackendSpy final : public IBackend
{
public:
    explicit BackendSpy(IBackend& backend) : _backend(backend) {}

    void Handle(const std::string& ticket, BackendRequest request, Reply reply) override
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

    template <typename Request>
    std::vector<Request> All() const
    {
        std::vector<Request> all;
        for (const auto& request : requests)
            if (const auto* fitting = std::get_if<Request>(&request))
                all.push_back(*fitting);
        return all;
    }

    // What one of the backend's functions was called with, call by call.
    std::vector<nlohmann::ordered_json> Calls(const std::string& function) const
    {
        std::vector<nlohmann::ordered_json> calls;
        for (const auto& request : All<ExecuteFunctionRequest>())
            if (request.functionName == function)
                calls.push_back(nlohmann::ordered_json::parse(request.parameter));
        return calls;
    }

    std::vector<BackendRequest> requests;
    std::function<void(const BackendRequest&)> onRequest; // before it is answered
    std::map<std::string, std::string> answers;           // by function, as JSON
    std::function<void(std::optional<PlayerInfo>&)> changePlayer;

private:
    IBackend& _backend;
};

// For tests: the metagame in a scope of its own, before the real backend. It is ten o'clock on New Year's Day, unless
// the test has another date in mind.
class TestGame
{
public:
    static constexpr DateTime k_newYear =
        std::chrono::sys_days(std::chrono::January / 1 / 2026) + std::chrono::hours(10);

    explicit TestGame(const std::string& databasePath = ":memory:", DateTime now = k_newYear)
        : backend(
              {.databasePath = databasePath,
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
    ~TestGame()
    {
        Close();
        Platform::Bin::Empty();
    }

    void Open()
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
    void Close() { scope.reset(); }

    void Pass(double seconds)
    {
        constexpr double k_frame = 1.0 / 60;
        for (double passed = 0; passed < seconds; passed += k_frame)
            frames.Step(k_frame);
    }

    // Steps frames until the task ends, and throws if it failed.
    template <typename T>
    T Await(const Platform::Task<T>& task)
    {
        for (int frame = 0; !task.HasEnded() && frame < 100'000; ++frame)
            Pass(1.0 / 60);
        if (task.IsFailed())
            std::rethrow_exception(task.Exception());
        if (!task.IsCompleted())
            throw std::runtime_error("The task didn't end, or was cancelled");
        if constexpr (!std::is_void_v<T>)
            return task.Result();
    }

    ApiStatus Status() const { return api->Status()->GetSilently(); }

    Platform::Log::Capture log;
    const TestFolder folder{"game"};
    const std::shared_ptr<PlayerTokens> tokens = std::make_shared<PlayerTokens>();
    Platform::FrameLoop frames;
    Propagator::TestGraph graph;
    Analytics analytics;
    LocalBackend backend;
    FaultyBackend connection{backend, frames};
    BackendSpy spy{connection};
    BackendClient client{spy, frames};

    std::shared_ptr<Platform::Scope> scope;
    IZUBAppApi* api = nullptr;
    IPlayerData* player = nullptr;
    IPlayerInventory* inventory = nullptr;
};

} // namespace ZUB
