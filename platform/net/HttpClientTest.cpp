#include "platform/net/HttpClient.h"

#include "platform/base/WaitFor.h"
#include "platform/frame/FrameLoop.h"

#include <gmock/gmock.h>

#include <openssl/evp.h>
#include <openssl/x509.h>

#define CPPHTTPLIB_OPENSSL_SUPPORT
#include <atomic>
#include <httplib.h>
#include <thread>

namespace Platform
{
namespace
{

// A server with a self-signed certificate.
struct Server
{
    Server()
    {
        const std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)> key(EVP_EC_gen("P-256"), EVP_PKEY_free);
        const std::unique_ptr<X509, decltype(&X509_free)> certificate(X509_new(), X509_free);
        X509_gmtime_adj(X509_getm_notBefore(certificate.get()), 0);
        X509_gmtime_adj(X509_getm_notAfter(certificate.get()), 3600);
        X509_set_pubkey(certificate.get(), key.get());
        X509_sign(certificate.get(), key.get(), EVP_sha256());
        http = std::make_unique<httplib::SSLServer>(certificate.get(), key.get());
        http->Post("/echo", [](const httplib::Request& request, httplib::Response& response) {
            response.status = 201;
            response.set_content(request.get_header_value("Name") + ": " + request.body, "text/plain");
        });
        http->Get("/slow", [](const httplib::Request&, httplib::Response&) {
            std::this_thread::sleep_for(std::chrono::milliseconds(300));
        });
        const auto breakOff = [this](const httplib::Request&, httplib::Response& response) {
            if (++calls % 2 == 1)
                response.set_content_provider(
                    100, "text/plain", [](std::size_t, std::size_t, httplib::DataSink&) { return false; });
        };
        http->Get("/fragile", breakOff);
        http->Post("/fragile", breakOff);
        url = "https://127.0.0.1:" + std::to_string(http->bind_to_any_port("127.0.0.1"));
        thread = std::thread([this] { http->listen_after_bind(); });
        WaitFor("the server", [this] { return http->is_running(); });
    }
    ~Server()
    {
        http->stop();
        thread.join();
    }

    std::atomic<int> calls = 0;
    std::unique_ptr<httplib::SSLServer> http;
    std::string url;
    std::thread thread;
};

struct HttpClientTest : testing::Test
{
    template <typename T>
    Task<T> End(Task<T> task)
    {
        WaitFor("an answer", [&] { return task.HasEnded(); }, [this] { frames.Step(0.001); });
        return task;
    }

    FrameLoop frames;
    Server server;
    std::optional<HttpClient> client{std::in_place, frames};
};

TEST_F(HttpClientTest, TalksToThePinnedKeyOnly)
{
    const HttpRequest request{server.url + "/echo", "hello", "POST", {"Name: Ada"}};
    EXPECT_TRUE(End(client->Send(request)).IsFailed()) << "Nobody has signed it.";

    client->PinServerKey(End(client->ReadServerKey(server.url)).Result());
    const HttpResponse response = End(client->Send(request)).Result();
    EXPECT_EQ(response.status, 201);
    EXPECT_EQ(response.body, "Ada: hello");
    EXPECT_EQ(response.address, "127.0.0.1");

    const Server impostor;
    const auto refused = End(client->Send({impostor.url + "/echo", "secret"}));
    EXPECT_THROW(refused.Result(), HttpFailure);
}

TEST_F(HttpClientTest, RepeatsWhatDoesNoHarmWhenTheConnectionBreaks)
{
    client->PinServerKey(End(client->ReadServerKey(server.url)).Result());
    const std::string url = server.url + "/fragile";
    EXPECT_EQ(End(client->Send({.url = url, .method = "GET"})).Result().status, 200);
    EXPECT_EQ(End(client->Send({.url = url, .isIdempotent = true})).Result().status, 200);
    EXPECT_EQ(server.calls, 4);
    EXPECT_TRUE(End(client->Send({.url = url})).IsFailed());
    EXPECT_EQ(server.calls, 5) << "it may have had an effect";
}

TEST_F(HttpClientTest, EndsWithoutAnAnswer)
{
    client->PinServerKey(End(client->ReadServerKey(server.url)).Result());
    HttpRequest slow{server.url + "/slow", "", "GET"};

    CancellationSource source;
    const auto cancelled = client->Send(slow, source.Token());
    frames.Step(0.001);
    source.Cancel();
    EXPECT_TRUE(cancelled.IsCancelled());

    client->Send(slow).Forget(); // still pending when the client is destroyed
    slow.timeout = 0.1;
    EXPECT_TRUE(End(client->Send(slow)).IsFailed());
    client.reset();
    frames.Step(0.001);
}

} // namespace
} // namespace Platform
