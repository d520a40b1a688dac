#include "app/LazyBackend.h"

#include "platform/base/Log.h"

namespace ZUB
{

void LazyBackend::Handle(const std::string& ticket, BackendRequest request, Reply reply)
{
    try
    {
        if (!_backend)
            _backend = std::make_unique<LocalBackend>(_settings, _frames);
    }
    catch (const std::exception& failure)
    {
        Platform::Log::Error("The backend can't open " + _settings.databasePath + ": " + failure.what());
        reply(BackendError(BackendErrorCode::StorageFailed, "The backend can't open"));
        return;
    }
    _backend->Handle(ticket, std::move(request), [reply = std::move(reply)](BackendReply answer) {
        auto* const error = std::get_if<BackendError>(&answer);
        if (error && error->Is(BackendErrorCode::Failed))
            error->code = static_cast<int>(BackendErrorCode::StorageFailed);
        reply(std::move(answer));
    });
}

} // namespace ZUB
