#include "platform/assets/Assets.h"

#include "platform/assets/AssetFolder.h"
#include "platform/async/Failure.h"
#include "platform/base/Jobs.h"
#include "platform/base/Log.h"
#include "platform/frame/FrameLoop.h"

#include <chrono>
#include <stdexcept>

namespace Platform
{

void Detail::AssetLoad::End(std::shared_ptr<const void> loaded, std::string failure)
{
    asset = std::move(loaded);
    error = std::move(failure);
    status = asset ? AssetLoadStatus::Succeeded : AssetLoadStatus::Failed;
    for (const auto& each : std::exchange(waiting, {}))
        if (const auto callback = each.lock())
            CallAndLogFailure("What waited for an asset failed", std::exchange(*callback, nullptr));
}

// The time budget per frame for finishing assets, small compared to the 16 ms of a frame.
struct Assets::Budget
{
    static constexpr double k_seconds = 0.002;

    bool isEndless = false; // true for reproducible runs
    std::int64_t frame = -1;
    double spent = 0;

    bool HasRoomIn(std::int64_t currentFrame)
    {
        if (isEndless)
            return true;
        if (std::exchange(frame, currentFrame) != currentFrame)
            spent = 0;
        return spent < k_seconds;
    }
};

// A load in progress: a worker thread decodes the asset, then hands the Arrival to the main thread.
struct Assets::Arrival
{
    FrameLoop& frameLoop;
    std::shared_ptr<Budget> budget;
    std::weak_ptr<Detail::AssetLoad> load;
    std::string source; // for messages: the id and its file
    std::function<AnyAsset(const std::string& path)> decode;
    std::function<Task<AnyAsset>(const AnyAsset& draft)> finish;
    AnyAsset asset;
    std::string error;

    void Fail(const std::exception& exception)
    {
        asset = nullptr;
        error = "Failed to load " + source + ": " + exception.what();
    }
    void End()
    {
        if (const auto waiting = load.lock())
            waiting->End(std::move(asset), std::move(error));
    }
};

Assets::Assets(FrameLoop& frameLoop, Jobs& jobs)
    : _frameLoop(frameLoop), _jobs(jobs), _budget(std::make_shared<Budget>())
{}

void Assets::Register(TypeId type, Source source) { _sources[type] = std::move(source); }

const Assets::Source& Assets::SourceOf(TypeId type) const
{
    const auto source = _sources.find(type);
    if (source == _sources.end())
        throw std::logic_error("Nobody has registered how to load a " + type.Name());
    return source->second;
}

bool Assets::Has(TypeId type, std::string_view id) const { return SourceOf(type).folder->Find(id) != nullptr; }

std::shared_ptr<Detail::AssetLoad> Assets::Share(TypeId type, std::string_view id)
{
    const auto& source = SourceOf(type);
    auto& known = _loads[{type, std::string(id)}];
    if (auto load = known.lock())
        return load;
    auto load = std::make_shared<Detail::AssetLoad>();
    known = load;

    const auto* path = source.folder->Find(id);
    if (!path)
    {
        load->End(nullptr, "No " + type.Name() + " is called '" + std::string(id) + "' in " + source.folder->Path());
        return load;
    }

    _budget->isEndless = _jobs.RunsInPlace();
    auto arrival = std::make_shared<Arrival>(
        Arrival{_frameLoop, _budget, load, std::string(id) + " from " + *path, source.decode, source.finish});
    // The arrival is moved and never copied, so that everything it holds is destroyed on the main thread.
    _jobs.InBackground([arrival = std::move(arrival), path = *path]() mutable {
        try
        {
            arrival->asset = arrival->decode(path);
        }
        catch (const std::exception& exception)
        {
            arrival->Fail(exception);
        }
        FrameLoop& frameLoop = arrival->frameLoop;
        frameLoop.Post([arrival = std::move(arrival)] { Arrive(arrival); });
    });
    return load;
}

void Assets::Arrive(const std::shared_ptr<Arrival>& arrival)
{
    if (arrival->load.expired())
        return;
    if (!arrival->asset || !arrival->finish)
        return arrival->End();
    if (!arrival->budget->HasRoomIn(arrival->frameLoop.FrameCount()))
        return arrival->frameLoop.Post([arrival] { Arrive(arrival); });

    const auto start = std::chrono::steady_clock::now();
    Finish(arrival).Forget();
    arrival->budget->spent += std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

Task<> Assets::Finish(std::shared_ptr<Arrival> arrival)
{
    try
    {
        arrival->asset = co_await arrival->finish(arrival->asset);
    }
    catch (const std::exception& exception)
    {
        arrival->Fail(exception);
    }
    arrival->End();
}

// Assets owns the callback, so that the wait ends when Assets is destroyed.
Task<std::shared_ptr<Detail::AssetLoad>> Assets::Ended(std::shared_ptr<Detail::AssetLoad> load, bool logsFailure)
{
    CompletionSource<std::shared_ptr<Detail::AssetLoad>> ended;
    auto task = ended.GetTask();
    const auto end = [this, logsFailure, ended = std::move(ended), known = std::weak_ptr(load)] {
        const auto load = known.lock();
        // Callbacks are empty once they have been called.
        std::erase_if(_awaited, [](const auto& awaited) { return !*awaited.second; });
        if (logsFailure && load->status == AssetLoadStatus::Failed)
            Log::Warning(load->error);
        ended.TrySetResult(load);
    };
    if (load->status != AssetLoadStatus::None)
        end();
    else
    {
        auto callback = std::make_shared<Detail::AssetCallback>(end);
        load->waiting.push_back(callback);
        _awaited.emplace_back(std::move(load), std::move(callback));
    }
    return task;
}

} // namespace Platform
