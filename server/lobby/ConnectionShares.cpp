#include "server/lobby/ConnectionShares.h"

#include <netinet/in.h>
#include <sys/socket.h>

namespace ZUB
{

ConnectionShares::ConnectionShares(SSL_CTX* context, int mostPerAddress) : _mostPerAddress(mostPerAddress)
{
    SSL_CTX_set_app_data(context, this);
    SSL_CTX_set_info_callback(context, &OnProgress);
}

// Where a connection keeps its seat, which is given back when the connection is freed.
int ConnectionShares::SeatIndex()
{
    static const int s_index =
        SSL_get_ex_new_index(0, nullptr, nullptr, nullptr, [](void*, void* data, CRYPTO_EX_DATA*, int, long, void*) {
            if (const std::unique_ptr<Seat> seat(static_cast<Seat*>(data)); seat)
                seat->shares.Leave(*seat);
        });
    return s_index;
}

void ConnectionShares::OnProgress(const SSL* connection, int event, int /*value*/)
{
    // There are later handshakes in the same connection.
    if ((event & SSL_CB_HANDSHAKE_START) != 0 && !SSL_get_ex_data(connection, SeatIndex()))
        static_cast<ConnectionShares*>(SSL_CTX_get_app_data(SSL_get_SSL_CTX(connection)))->Take(connection);
}

void ConnectionShares::Take(const SSL* connection)
{
    sockaddr_in address{};
    socklen_t size = sizeof address;
    getpeername(SSL_get_fd(connection), reinterpret_cast<sockaddr*>(&address), &size);
    auto seat = std::make_unique<Seat>(*this, address.sin_addr.s_addr, SSL_get_fd(connection));

    const std::scoped_lock lock(_mutex);
    if (SSL_set_ex_data(const_cast<SSL*>(connection), SeatIndex(), seat.get()) != 1)
        return;
    const auto& [shares, owner, socket] = *seat.release();
    auto& sockets = _sockets[owner];
    sockets.insert(socket);
    if (_isClosed || std::ssize(sockets) > _mostPerAddress)
        shutdown(socket, SHUT_RDWR); // the handshake fails
}

void ConnectionShares::Leave(const Seat& seat)
{
    const std::scoped_lock lock(_mutex);
    const auto sockets = _sockets.find(seat.address);
    sockets->second.erase(seat.socket);
    if (sockets->second.empty())
        _sockets.erase(sockets);
}

void ConnectionShares::Close()
{
    const std::scoped_lock lock(_mutex);
    _isClosed = true;
    for (const auto& [address, sockets] : _sockets)
        for (const int socket : sockets)
            shutdown(socket, SHUT_RD);
}

} // namespace ZUB
