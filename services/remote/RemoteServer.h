#pragma once

#include "platform/net/HttpClient.h"
#include "services/remote/BackendWire.h"

#include <memory>
#include <optional>
#include <string>
#include <string_view>

namespace ZUB
{

struct ServerAddress
{
    std::string host;
    int port = 9000;
};

// Parses "HOST" or "HOST:PORT"; nullopt for anything else.
std::optional<ServerAddress> ParseServerAddress(std::string_view text);

// A hash of the battle rules and content. Players can only fight each other if their clients have the same hash.
std::string BattleContentVersion(const std::string& folder);

struct RemoteServerSettings
{
    ServerAddress address;
    // Where this device keeps the server's key. Each server needs its own folder, so that secrets from one server never
    // reach another.
    std::string folder;
    std::string battleContentFolder = "content/battle"; // must have the same content for players who fight each other
};

// The HTTPS connection to a server (./run server). Pins the server's public key on first use, so that nobody can
// impersonate it later. Credentials are hashed with that key, so that one server can't use them on another.
class RemoteServer : public std::enable_shared_from_this<RemoteServer>
{
public:
    // `frames` must outlive the RemoteServer.
    static std::shared_ptr<RemoteServer> Create(RemoteServerSettings settings, Platform::FrameLoop& frames);

    using WriteBody = std::function<std::string(const SecretExchange&)>; // called as soon as the server's key is known

    struct Question
    {
        std::string path; // such as "/backend"
        WriteBody body = {};
        std::string ticket = {};
        std::string method = "POST";
        double timeoutSeconds = 20;
        bool isIdempotent = false;
    };
    // Throws a Platform::HttpFailure if no response came. Any status counts as a response.
    Platform::Task<Platform::HttpResponse> Ask(Question question, Platform::CancellationToken token = {});

    int Port() const { return _settings.address.port; }

    // From the player's last sign-in. Empty before the first.
    std::string playerId;
    std::string ticket;

private:
    RemoteServer(RemoteServerSettings settings, Platform::FrameLoop& frames);

    static Platform::Task<Platform::HttpResponse>
    Ask(std::weak_ptr<RemoteServer> weak, Question question, Platform::CancellationToken token);
    const Platform::Task<std::string>& FetchServerKey();
    void PinKey(const std::string& key);

    std::string Url() const;
    std::string KeyPath() const { return _settings.folder + "/key"; }

    const RemoteServerSettings _settings;
    const std::string _battleContent;
    Platform::HttpClient _http;
    std::string _key; // empty until it is known
    std::optional<Platform::Task<std::string>> _keyRequest;
};

} // namespace ZUB
