#include "services/remote/RemoteServer.h"

#include "battle/runtime/RulesVersion.h"
#include "platform/base/File.h"
#include "platform/base/Log.h"
#include "platform/base/Text.h"
#include "services/local/Texts.h"

#include <algorithm>
#include <filesystem>

namespace ZUB
{
namespace
{

// A hash of the names and contents of the folder's files, except READMEs.
std::string FingerprintOf(const std::string& folder)
{
    std::vector<std::filesystem::path> files;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder))
        if (entry.is_regular_file() && entry.path().extension() != ".md")
            files.push_back(entry.path());
    std::ranges::sort(files);
    std::string all;
    for (const auto& file : files)
        all += file.lexically_relative(folder).string() + "\n" + Digest(Platform::ReadFile(file)) + "\n";
    return Digest(all);
}

// The saved server key; empty before the first connection. A damaged key is ignored, because it would never match.
std::string ReadKey(const std::string& path)
{
    constexpr std::string_view k_beginning = "sha256//";
    constexpr std::size_t k_size = 52; // characters: the prefix, and 32 bytes in base64
    if (!std::filesystem::exists(path))
        return "";
    try
    {
        std::string key = Platform::ReadFile(path);
        if (key.starts_with(k_beginning) && key.size() == k_size)
            return key;
        Platform::Log::Warning(path + " is damaged: the server's key is learnt anew");
    }
    catch (const std::exception& failure)
    {
        Platform::Log::Warning(std::string("The server's key is learnt anew: ") + failure.what());
    }
    return "";
}

void KeepKey(const std::string& path, const std::string& key)
{
    try
    {
        Platform::WriteFile(path, key);
    }
    catch (const std::exception& failure) // not fatal: the key is fetched again at the next start
    {
        Platform::Log::Warning(std::string("The server's key can't be kept: ") + failure.what());
    }
}

} // namespace

std::string BattleContentVersion(const std::string& folder)
{
    return Digest(std::to_string(k_rulesVersion) + FingerprintOf(folder));
}

std::optional<ServerAddress> ParseServerAddress(std::string_view text)
{
    constexpr int k_lastPort = 65535;
    ServerAddress address;
    const auto colon = text.find(':');
    address.host = text.substr(0, colon);
    if (colon != std::string_view::npos)
        address.port = Platform::ParseInt(text.substr(colon + 1)).value_or(0);
    const bool isHost = !address.host.empty() && std::ranges::all_of(address.host, [](char c) {
        return (c >= '0' && c <= '9') || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || c == '-' || c == '.';
    });
    return isHost && address.port >= 1 && address.port <= k_lastPort ? std::optional(std::move(address)) : std::nullopt;
}

std::shared_ptr<RemoteServer> RemoteServer::Create(RemoteServerSettings settings, Platform::FrameLoop& frames)
{
    return std::shared_ptr<RemoteServer>(new RemoteServer(std::move(settings), frames));
}

RemoteServer::RemoteServer(RemoteServerSettings settings, Platform::FrameLoop& frames)
    : _settings(std::move(settings)), _battleContent(BattleContentVersion(_settings.battleContentFolder)), _http(frames)
{
    if (const std::string key = ReadKey(KeyPath()); !key.empty())
        PinKey(key);
}

Platform::Task<Platform::HttpResponse> RemoteServer::Ask(Question question, Platform::CancellationToken token)
{
    return Ask(weak_from_this(), std::move(question), std::move(token));
}

// Holds only a weak reference while waiting, because the server may be destroyed before the response comes.
Platform::Task<Platform::HttpResponse>
RemoteServer::Ask(std::weak_ptr<RemoteServer> weak, Question question, Platform::CancellationToken token)
{
    auto server = weak.lock();
    if (server->_key.empty())
    {
        const auto keyRequest = server->FetchServerKey();
        server.reset();
        const std::string key = co_await keyRequest;
        server = weak.lock();
        if (!server || token.IsCancellationRequested())
            throw Platform::OperationCancelled();
        if (server->_key.empty())
        {
            KeepKey(server->KeyPath(), key);
            server->PinKey(key);
        }
    }
    const auto exchange = [&](const std::string& secret) { return Digest(server->_key + secret); };
    auto answer = server->_http.Send(
        {.url = server->Url() + question.path,
         .body = question.body ? question.body(exchange) : "",
         .method = question.method,
         .headers =
             {"Authorization: Bearer " + question.ticket, "Battle-Content: " + server->_battleContent,
              "Content-Type: application/json"},
         .timeout = question.timeoutSeconds,
         .isIdempotent = question.isIdempotent},
        token);
    server.reset();
    co_return co_await std::move(answer);
}

// Concurrent callers share one request for the key.
const Platform::Task<std::string>& RemoteServer::FetchServerKey()
{
    if (!_keyRequest || _keyRequest->HasEnded())
        _keyRequest = _http.ReadServerKey(Url());
    return *_keyRequest;
}

void RemoteServer::PinKey(const std::string& key)
{
    _key = key;
    _http.PinServerKey(key);
}

std::string RemoteServer::Url() const
{
    return "https://" + _settings.address.host + ":" + std::to_string(_settings.address.port);
}

} // namespace ZUB
