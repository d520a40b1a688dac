#include "services/local/LocalBackend.h"

#include "platform/frame/FrameLoop.h"
#include "services/local/LocalServer.h"
#include "services/local/Worker.h"

namespace ZUB
{

LocalBackend::LocalBackend(const LocalBackendSettings& settings, Platform::FrameLoop& frames)
    : _frames(frames), _server(std::make_unique<LocalServer>(
                           settings.databasePath, settings.contentFolder, settings.shopKeyPath, settings.tokens)),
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
