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
    // It does no harm twice: when the connection breaks, it is sent once more. Every GET is.
    bool isRepeatable = false;
};

struct HttpResponse
{
    int status = 0;
    std::string body;
    std::string address; // who has answered, in IPv4 numbers: for a connection to the same server
};

// No answer came, or none that can be trusted.
class HttpFailure final : public std::runtime_error
{
public:
    using std::runtime_error::runtime_error;
};

// Asks servers, without a thread: it looks once a frame for what has come. Connections stay open for the next request.
class HttpClient
{
public:
    // The loop must outlive this.
    explicit HttpClient(FrameLoop& frames);
    // Whoever still waits for an answer fails in the next frame.
    ~HttpClient();

    // From now on, only a server with this key is talked to, whoever has signed it: as ReadServerKey gives it. Without
    // one, the system's authorities decide.
    void PinServerKey(std::string key);
    // The key that the server shows. Nothing is asked of it, as it may be anybody.
    Task<std::string> ReadServerKey(std::string url, CancellationToken token = {});

    // Any status is an answer. Throws HttpFailure.
    Task<HttpResponse> Send(HttpRequest request, CancellationToken token = {});

private:
    class Transfers;
    const std::shared_ptr<Transfers> _transfers;
};

} // namespace Platform
