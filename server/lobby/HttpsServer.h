#pragma once

#include "services/AvatarService.h"

#include <functional>
#include <memory>
#include <string>
#include <thread>

namespace httplib
{
class SSLServer;
}

namespace ZUB
{

// Answers requests over HTTPS, many at once. A request's address is its path, and its header k_callerHeader has the
// client's IP address.
inline constexpr const char* k_callerHeader = "Caller";
class HttpsServer
{
public:
    using Answer = std::function<WebReply(const WebRequest&)>; // on any thread
    // The most bytes that the request's body may have. Called before any of it is read, on any thread.
    using LongestBody = std::function<std::size_t(const WebRequest&)>;

    // Port 0 takes any. Throws a std::runtime_error when the port is taken, or the file doesn't hold the key.
    HttpsServer(const std::string& keyPath, int port, LongestBody longestBody, Answer answer);
    // Waits for pending responses.
    ~HttpsServer();
    HttpsServer(const HttpsServer&) = delete;
    HttpsServer& operator=(const HttpsServer&) = delete;

    int Port() const { return _port; }

private:
    std::unique_ptr<httplib::SSLServer> _server;
    std::unique_ptr<class ConnectionShares> _shares;
    int _port;
    std::thread _thread;
};

} // namespace ZUB
