#include "server/lobby/ConnectionShares.h"

#include "server/lobby/ServerKey.h"
#include "services/local/TestFolder.h"

#include <gtest/gtest.h>

#include <array>
#include <csignal>
#include <sys/socket.h>
#include <unistd.h>

namespace ZUB
{
namespace
{

template <auto Function>
struct Free
{
    void operator()(auto* object) const { Function(object); }
};
using Context = std::unique_ptr<SSL_CTX, Free<SSL_CTX_free>>;

// A TLS connection with both ends in this process.
class Line
{
public:
    Line(SSL_CTX* server, SSL_CTX* client) : _ends{End(SSL_new(server)), End(SSL_new(client))}
    {
        socketpair(AF_UNIX, SOCK_STREAM | SOCK_NONBLOCK, 0, _sockets.data());
        for (std::size_t i = 0; i < 2; i++)
            SSL_set_fd(_ends[i].get(), _sockets[i]);
        SSL_set_accept_state(_ends[0].get());
        SSL_set_connect_state(_ends[1].get());
        for (int i = 0; i < 4; i++)
            for (const End& end : _ends)
                SSL_do_handshake(end.get());
    }
    ~Line()
    {
        _ends = {};
        for (const int socket : _sockets)
            close(socket);
    }
    Line(const Line&) = delete;
    Line& operator=(const Line&) = delete;

    bool Say(int bytes) { return Send(*_ends[1], *_ends[0], bytes); }
    bool Answer(int bytes) { return Send(*_ends[0], *_ends[1], bytes); }

private:
    using End = std::unique_ptr<SSL, Free<SSL_free>>;

    static bool Send(SSL& from, SSL& to, int bytes)
    {
        std::string text(static_cast<std::size_t>(bytes), 'x');
        return SSL_write(&from, text.data(), bytes) == bytes && SSL_read(&to, text.data(), bytes) == bytes;
    }

    std::array<int, 2> _sockets{};
    std::array<End, 2> _ends;
};

TEST(ConnectionSharesTest, WhoTakesTooMuchIsSentAway)
{
    std::signal(SIGPIPE, SIG_IGN); // raised by writing to a closed connection
    const TestFolder folder;
    const std::string key = folder.File("key");
    MakeServerKey(key);
    const Context client(SSL_CTX_new(TLS_client_method()));
    const Context server(SSL_CTX_new(TLS_server_method()));
    SSL_CTX_use_certificate_file(server.get(), key.c_str(), SSL_FILETYPE_PEM);
    SSL_CTX_use_PrivateKey_file(server.get(), key.c_str(), SSL_FILETYPE_PEM);
    ConnectionShares shares(server.get(), {.connections = 4, .bytes = 20'000});

    Line polite(server.get(), client.get());
    for (int i = 0; i < 10; i++)
        ASSERT_TRUE(polite.Say(4000) && polite.Answer(100));
    {
        Line endless(server.get(), client.get());
        EXPECT_FALSE(Line(server.get(), client.get()).Say(1)) << "more than half";
        EXPECT_TRUE(endless.Say(4000));
        EXPECT_TRUE(endless.Say(4000));
        endless.Say(4000);
        EXPECT_FALSE(endless.Say(1));
    }
    EXPECT_TRUE(Line(server.get(), client.get()).Say(4000)) << "there is room again";

    Line idle(server.get(), client.get());
    ASSERT_TRUE(polite.Say(1));
    ConnectionShares::SetAnswering(true);
    shares.Close();
    EXPECT_TRUE(polite.Say(1)) << "its answer is still sent";
    EXPECT_FALSE(idle.Say(1));
}

} // namespace
} // namespace ZUB
