#include "server/lobby/HttpsServer.h"

#include "server/lobby/ConnectionShares.h"

#define CPPHTTPLIB_OPENSSL_SUPPORT
#include <httplib.h>
#include <stdexcept>

namespace ZUB
{
namespace
{

// Each open connection takes a thread, and each client has two or three connections.
constexpr std::size_t k_threads = 512;
constexpr std::size_t k_bytes = std::size_t{64} << 20; // enough for a few photos at once
constexpr ConnectionShares::Limits k_forAll{.connections = k_threads, .bytes = k_bytes};
constexpr std::size_t k_requestsPerConnection = 1000;
constexpr int k_waitingConnections = 1024;

WebRequest ToWebRequest(const httplib::Request& request)
{
    WebRequest result{.method = request.method, .address = request.path, .body = request.body};
    for (const auto& [name, value] : request.headers)
        result.headers.emplace(name, value);
    result.headers[k_callerHeader] = request.remote_addr; // replaces any such header from the client
    return result;
}

// The HTTP status that refuses a request before its body is read; 0 if the request is fine. Clients never send what is
// refused here, such as compressed bodies, which could use up all memory once decompressed.
int RefusalOf(const httplib::Request& request, const HttpsServer::LongestBody& longestBody)
{
    constexpr int k_lengthRequired = 411;
    constexpr int k_tooLarge = 413;
    constexpr int k_unsupported = 415;
    constexpr int k_noRange = 416;
    if (request.has_header("Content-Encoding"))
        return k_unsupported;
    if (request.has_header("Range"))
        return k_noRange;
    if (request.has_header("Transfer-Encoding") || (request.method != "GET" && !request.has_header("Content-Length")))
        return k_lengthRequired;
    const auto length = request.get_header_value<std::uint64_t>("Content-Length");
    return length > longestBody(ToWebRequest(request)) ? k_tooLarge : 0;
}

} // namespace

HttpsServer::HttpsServer(const std::string& keyPath, int port, LongestBody longestBody, Answer answer)
    : _server(std::make_unique<httplib::SSLServer>(keyPath.c_str(), keyPath.c_str()))
{
    if (!_server->is_valid())
        throw std::runtime_error(keyPath + ": isn't the server's key");
    _shares = std::make_unique<ConnectionShares>(_server->ssl_context(), k_forAll);
    _server->new_task_queue = [] { return new httplib::ThreadPool(k_threads); };
    _server->set_keep_alive_max_count(k_requestsPerConnection);
    _server->set_tcp_nodelay(true);
    _server->set_pre_routing_handler(
        [longestBody = std::move(longestBody)](const httplib::Request& request, httplib::Response& response) {
            ConnectionShares::AcceptHead();
            const int refusal = RefusalOf(request, longestBody);
            if (refusal == 0)
                return httplib::Server::HandlerResponse::Unhandled;
            response.status = refusal;
            response.set_header("Connection", "close"); // the unread body would be parsed as the next request
            return httplib::Server::HandlerResponse::Handled;
        });
    const auto handle = [answer = std::move(answer)](const httplib::Request& request, httplib::Response& response) {
        ConnectionShares::SetAnswering(true);
        const WebReply reply = answer(ToWebRequest(request));
        response.status = reply.status;
        response.set_content(reply.body, "application/octet-stream");
    };
    _server->Get(".*", handle);
    _server->Post(".*", handle);
    _server->Delete(".*", handle);

    // The library calls its logger once the response is sent.
    _server->set_logger([](const auto&, const auto&) { ConnectionShares::SetAnswering(false); });

    // The library's default, SO_REUSEPORT, would let a second server take half of the connections.
    socket_t socket = -1;
    _server->set_socket_options([&socket](socket_t opened) {
        socket = opened;
        const int yes = 1;
        setsockopt(opened, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    });
    constexpr const char* k_anyAddress = "0.0.0.0";
    _port = port;
    if (port == 0)
        _port = _server->bind_to_any_port(k_anyAddress);
    else if (!_server->bind_to_port(k_anyAddress, port))
        _port = -1;
    if (_port < 0)
        throw std::runtime_error("The port " + std::to_string(port) + " is taken");
    ::listen(socket, k_waitingConnections); // a second time, because the library uses a backlog of only 5
    _thread = std::thread([this] { _server->listen_after_bind(); });
    while (!_server->is_running()) // waits, because a server can't be stopped before it runs
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
}

HttpsServer::~HttpsServer()
{
    _server->stop();
    _shares->Close();
    _thread.join();
}

} // namespace ZUB
