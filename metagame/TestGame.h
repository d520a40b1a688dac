#pragma once

#include "metagame/IPlayerData.h"
#include "metagame/IPlayerInventory.h"
#include "metagame/IZUBApi.h"
#include "platform/base/LogCapture.h"
#include "platform/container/Scope.h"
#include "platform/frame/FrameLoop.h"
#include "propagator/TestGraph.h"
#include "services/Analytics.h"
#include "services/BackendClient.h"
#include "services/FaultyBackend.h"
#include "services/local/LocalBackend.h"
#include "services/local/TestFolder.h"

#include <nlohmann/json.hpp>

namespace ZUB
{

// For tests: records the client's requests, and can answer in the backend's place.
class BackendSpy final : public IBackend
{
public:
    explicit BackendSpy(IBackend& backend) : _backend(backend) {}

    void Handle(const std::string& ticket, BackendRequest request, Reply reply) override;

    template <typename Request>
    std::vector<Request> All() const
    {
        std::vector<Request> all;
        for (const auto& request : requests)
            if (const auto* fitting = std::get_if<Request>(&request))
                all.push_back(*fitting);
        return all;
    }

    // The arguments of every call to this backend function.
    std::vector<nlohmann::ordered_json> Calls(const std::string& function) const;

    std::vector<BackendRequest> requests;
    std::function<void(const BackendRequest&)> onRequest; // called before the request is answered
    std::map<std::string, std::string> answers;           // JSON to answer with instead of the backend, by function
    std::function<void(std::optional<PlayerInfo>&)> changePlayer;

private:
    IBackend& _backend;
};

// For tests: the metagame in a scope of its own, with the real backend. Unless the test passes another date, it is ten
// o'clock on New Year's Day.
class TestGame
{
public:
    static constexpr DateTime k_newYear =
        std::chrono::sys_days(std::chrono::January / 1 / 2026) + std::chrono::hours(10);

    explicit TestGame(const std::string& databasePath = ":memory:", DateTime now = k_newYear);
    ~TestGame();

    void Open();
    void Close() { scope.reset(); }
    void Pass(double seconds);

    // Steps frames until the task ends, and throws if it failed.
    template <typename T>
    T Await(const Platform::Task<T>& task)
    {
        Finish(task);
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

private:
    void Finish(const Platform::AnyTask& task);
};

} // namespace ZUB
