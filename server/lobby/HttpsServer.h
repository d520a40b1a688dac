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

// The header that HttpsServer adds to each request: the client's IP address.
inline constexpr const char* k_callerHeader = "Caller";

// Answers HTTPS requests, many at the same time. A request's address is the URL's path.
class HttpsServer
{
public:
    using Answer = std::function<WebReply(const WebRequest&)>; // called on any thread
    // Returns the largest body to accept for a request, in bytes. Called before the body is read, on any thread.
    using LongestBody = std::function<std::size_t(const WebRequest&)>;

    // Port 0 picks any free port. Throws a std::runtime_error if the port is taken, or if the file holds no valid key.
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
