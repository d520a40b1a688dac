#include "services/remote/RemoteBackend.h"

#include "platform/base/Log.h"
#include "services/remote/BackendWire.h"
#include "services/remote/JsonFields.h"
#include "services/remote/OnlineRecords.h"
#include "services/remote/RemoteServer.h"

namespace ZUB
{
namespace
{

constexpr int k_good = 200;

// Whether the request can be retried safely. If not, a retry could fail although the first attempt has succeeded.
bool IsRepeatable(const BackendRequest& request)
{
    return !std::holds_alternative<AddFriendRequest>(request) &&
           !std::holds_alternative<RemoveFriendRequest>(request) &&
           !std::holds_alternative<ValidateGooglePlayPurchaseRequest>(request) &&
           !std::holds_alternative<FinalizeFileUploadRequest>(request);
}

Platform::Task<> ReplyTo(
    std::weak_ptr<RemoteServer> server, Platform::Task<Platform::HttpResponse> answer, BackendRequest request,
    IBackend::Reply reply)
{
    BackendReply result;
    try
    {
        const auto response = co_await std::move(answer);
        result = response.status == k_good
                     ? ReadReply(request, response.body)
                     : BackendError(BackendErrorCode::ServiceUnavailable, "The server answers: " + response.body);
    }
    catch (const Platform::HttpFailure& failure)
    {
        result = BackendError(BackendErrorCode::NoConnection, failure.what());
    }
    catch (const std::exception& failure)
    {
        result = BackendError(BackendErrorCode::Failed, failure.what());
    }
    if (const auto* signIn = std::get_if<SignInAnswer>(&result))
        if (const auto held = server.lock())
        {
            held->playerId = signIn->playerId;
            held->ticket = signIn->ticket;
        }
    reply(std::move(result));
}

Platform::Task<> ReplyTo(Platform::Task<Platform::HttpResponse> answer, IAvatarService::Reply reply)
{
    WebReply result;
    try
    {
        auto response = co_await std::move(answer);
        result = {response.status, std::move(response.body)};
    }
    catch (const std::exception& failure)
    {
        Platform::Log::Warning(std::string("The avatar service can't be asked: ") + failure.what());
    }
    reply(std::move(result));
}

} // namespace

void RemoteBackend::Handle(const std::string& ticket, BackendRequest request, Reply reply)
{
    auto answer = _server->Ask(
        {.path = "/backend",
         .body = [request](const SecretExchange& exchange) { return WriteRequest(request, exchange); },
         .ticket = ticket,
         .isIdempotent = IsRepeatable(request)});
    ReplyTo(_server, std::move(answer), std::move(request), std::move(reply)).Forget();
}

void RemoteAvatars::Handle(WebRequest request, Reply reply)
{
    constexpr double k_timeout = 60; // seconds: creating a model is slow
    const bool isIdempotent = request.method == "GET" || request.method == "PUT" || request.method == "PATCH";
    auto answer = _server->Ask(
        {.path = "/avatars",
         .body = [request = std::move(request)](const SecretExchange&) { return WriteRecord(request); },
         .ticket = _server->ticket,
         .timeoutSeconds = k_timeout,
         .isIdempotent = isIdempotent});
    ReplyTo(std::move(answer), std::move(reply)).Forget();
}

} // namespace ZUB
