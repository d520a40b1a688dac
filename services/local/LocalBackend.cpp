#include "services/local/LocalBackend.h"

#include "platform/frame/FrameLoop.h"
#include "services/local/LocalServer.h"

#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

namespace ZUB
{

// Does one thing after the other on a thread of its own, and ends when nothing is left.
class LocalBackend::Worker
{
public:
    Worker() : _thread([this] { Work(); }) {}
    ~Worker()
    {
        Add(nullptr);
        _thread.join();
    }

    // An empty job is the last.
    void Add(std::function<void()> job)
    {
        {
            const std::scoped_lock lock(_mutex);
            _jobs.push_back(std::move(job));
        }
        _hasJob.notify_one();
    }

private:
    void Work()
    {
        while (const auto job = Next())
            job();
    }

    std::function<void()> Next()
    {
        std::unique_lock lock(_mutex);
        _hasJob.wait(lock, [this] { return !_jobs.empty(); });
        auto job = std::move(_jobs.front());
        _jobs.pop_front();
        return job;
    }

    std::mutex _mutex;
    std::condition_variable _hasJob;
    std::deque<std::function<void()>> _jobs;
    std::thread _thread; // last: it uses the others
};

LocalBackend::LocalBackend(const LocalBackendSettings& settings, Platform::FrameLoop& frames)
    : _frames(frames), _server(std::make_unique<LocalServer>(
                           settings.databasePath, settings.contentFolder, settings.shopKeyPath, settings.chatTokens)),
      _worker(settings.hasThread ? std::make_unique<Worker>() : nullptr)
{}

LocalBackend::~LocalBackend() = default;

void LocalBackend::Handle(const std::string& ticket, BackendRequest request, Reply reply)
{
    const auto now = std::chrono::floor<std::chrono::seconds>(_frames.UtcNow());
    auto answer = [server = _server.get(), ticket, request = std::move(request), reply = std::move(reply), now] {
        reply(server->Answer(ticket, request, now));
    };
    if (_worker)
        _worker->Add(std::move(answer));
    else
        answer();
}

} // namespace ZUB
