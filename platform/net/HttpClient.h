#pragma once

#include "platform/async/CancellationToken.h"
#include "platform/async/Task.h"

#include <memory>
#include <stdexcept>
#include <string>
#include <vector>

namespace Platform
{

class FrameLoop;

struct HttpRequest
{
    std::string url; // https://…
    std::string body;
    std::string method = "POST";
    std::vector<std::string> headers; // "Name: value"
    double timeout = 20;              // seconds
    // If true, the request is retried once when the connection breaks. GET requests are always retried.
    bool isIdempotent = false;
};

struct HttpResponse
{
    int status = 0;
    std::string body;
    std::string address; // the server's IPv4 address, for further connections to the same server
};

// The server sent no response, or the response can't be trusted.
class HttpFailure final : public std::runtime_error
{
public:
    using std::runtime_error::runtime_error;
};

// Sends HTTPS requests without a thread: polls for responses once a frame. Connections are kept alive for the next
// request.
class HttpClient
{
public:
    // The loop must outlive this object.
    explicit HttpClient(FrameLoop& frames);
    // Pending requests fail in the next frame.
    ~HttpClient();

    // Pins the server's public key, as returned by ReadServerKey: from now on, the server is trusted if its key
    // matches, whoever signed the certificate. Without a pinned key, the system's certificate authorities decide.
    void PinServerKey(std::string key);
    // The hash of the server's public key. Only does the TLS handshake, because the server isn't trusted yet.
    Task<std::string> ReadServerKey(std::string url, CancellationToken token = {});

    // Returns the response, whatever its HTTP status. Throws HttpFailure if there is none.
    Task<HttpResponse> Send(HttpRequest request, CancellationToken token = {});

private:
    class Transfers;
    const std::shared_ptr<Transfers> _transfers;
};

} // namespace Platform
