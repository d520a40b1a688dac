#include "avatars/AvatarAuthentication.h"

#include "avatars/DataAnswer.h"
#include "platform/async/When.h"
#include "platform/base/File.h"
#include "platform/base/Log.h"
#include "services/AvatarAddresses.h"

#include <nlohmann/json.hpp>

#include <filesystem>

namespace ZUB
{
namespace
{

constexpr int k_unauthorized = 401;
constexpr int k_forbidden = 403;

using Json = nlohmann::ordered_json;

bool IsRefused(const AvatarServiceError& answer)
{
    return answer.Status() == k_unauthorized || answer.Status() == k_forbidden;
}

struct StoredSession : UserSession
{};
void Read(Platform::JsonReader& json, StoredSession& session)
{
    json.Required("Id", session.id);
    json.Required("Name", session.name);
    json.Required("Email", session.email);
    json.Required("Token", session.token);
    json.Required("RefreshToken", session.refreshToken);
    json.Required("LastModifiedAvatarId", session.lastModifiedAvatarId);
}

} // namespace

void Read(Platform::JsonReader& json, UserSession& session)
{
    json.IgnoreOtherFields();
    json.Required("id", session.id);
    json.Field("name", session.name);
    json.Field("email", session.email);
    json.Required("token", session.token);
    json.Required("refreshToken", session.refreshToken);
}

AvatarAuthentication::AvatarAuthentication(AvatarServiceClient& client, std::string path)
    : _client(client), _path(std::move(path))
{
    try
    {
        if (std::filesystem::exists(_path))
            _session->SetValue(Platform::ReadJsonFile<StoredSession>(_path));
    }
    catch (const std::exception&) // not logged, because its text might contain a token
    {
        Platform::Log::Error("The session with the avatar service can't be read and is dropped");
    }
}

Platform::Task<> AvatarAuthentication::SignInAnonymously(Platform::CancellationToken token)
{
    Keep(co_await Ask("v1/users", "{}", std::move(token)));
}

Platform::Task<bool>
AvatarAuthentication::SignInWithCode(std::string code, std::string userId, Platform::CancellationToken token)
{
    try
    {
        Keep(co_await Ask(
            "v1/auth/login", Json{{"data", {{"code", std::move(code)}, {"userId", std::move(userId)}}}}.dump(),
            std::move(token)));
        co_return true;
    }
    catch (const AvatarServiceError& refusal)
    {
        if (!IsRefused(refusal))
            throw;
        co_return false;
    }
}

void AvatarAuthentication::SignOut()
{
    _session->SetValue({});
    std::error_code failure; // ignored, because the service will refuse a session that stays in the file
    std::filesystem::remove(_path, failure);
}

Platform::Task<std::string> AvatarAuthentication::Send(WebRequest request, Platform::CancellationToken token)
{
    const UserSession session = Session();
    request.headers["Authorization"] = "Bearer " + session.token;
    if (!request.body.empty())
        request.headers["Content-Type"] = "application/json";
    try
    {
        co_return co_await _client.Send(request, token);
    }
    catch (const AvatarServiceError& refusal)
    {
        if (refusal.Status() != k_unauthorized || session.refreshToken.empty())
            throw;
    }
    // The token has expired. Concurrent requests share one refresh, because each refresh token works only once.
    if (Session() == session)
    {
        if (!_renewal || _renewal->HasEnded())
            _renewal = Renew();
        co_await Platform::Cancellable(*_renewal, token);
    }
    request.headers["Authorization"] = "Bearer " + Session().token;
    co_return co_await _client.Send(std::move(request), token);
}

Platform::Task<> AvatarAuthentication::Renew()
{
    const UserSession former = Session();
    const Json body{{"data", {{"refreshToken", former.refreshToken}}}};
    UserSession renewed;
    try
    {
        renewed = co_await Ask("v1/auth/refresh", body.dump(), _disposed.Token());
    }
    catch (const AvatarServiceError& refusal)
    {
        // Either an answer with newer tokens was lost, or the service has deleted the user. Signing out lets callers
        // sign in again; otherwise, the editor would stay closed for ever.
        if (IsRefused(refusal) && Session() == former)
            SignOut();
        throw;
    }
    renewed.lastModifiedAvatarId = former.lastModifiedAvatarId;
    if (Session() == former)
        Keep(std::move(renewed));
}

Platform::Task<UserSession>
AvatarAuthentication::Ask(std::string path, std::string body, Platform::CancellationToken token)
{
    const std::string address = k_avatarApiEndpoint + path;
    const std::string answer = co_await _client.Send(
        {.method = "POST",
         .address = address,
         .headers = {{"Content-Type", "application/json"}},
         .body = std::move(body)},
        token);
    co_return ReadData<UserSession>(answer, address);
}

void AvatarAuthentication::Keep(UserSession session)
{
    const Json json{
        {"Id", session.id},
        {"Name", session.name},
        {"Email", session.email},
        {"Token", session.token},
        {"RefreshToken", session.refreshToken},
        {"LastModifiedAvatarId", session.lastModifiedAvatarId}};
    try
    {
        Platform::WriteFile(_path, json.dump());
    }
    catch (const std::exception& failure) // the session still works until the app closes
    {
        Platform::Log::Warning("The session with the avatar service can't be kept: " + std::string(failure.what()));
    }
    _session->SetValue(std::move(session));
}

} // namespace ZUB
