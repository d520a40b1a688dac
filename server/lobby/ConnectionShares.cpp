#include "server/lobby/ConnectionShares.h"

#include <netinet/in.h>
#include <sys/socket.h>

namespace ZUB
{

ConnectionShares::ConnectionShares(SSL_CTX* context, const Limits& limits) : _limits(limits)
{
    SSL_CTX_set_app_data(context, this);
    SSL_CTX_set_info_callback(context, &OnProgress);
    SSL_CTX_set_msg_callback(context, &OnRecord);
}

// The connection that this thread has read from last. Each connection is read by a single thread.
ConnectionShares::Seat*& ConnectionShares::CurrentSeat()
{
    thread_local Seat* s_seat = nullptr;
    return s_seat;
}

void ConnectionShares::AcceptHead()
{
    if (Seat* const seat = CurrentSeat())
        seat->isHeadRead = true;
}

void ConnectionShares::SetAnswering(bool isAnswering)
{
    Seat* const seat = CurrentSeat();
    if (!seat)
        return;
    const std::scoped_lock lock(seat->shares._mutex);
    seat->isAnswering = isAnswering;
}

// The ex_data index under which OpenSSL stores each connection's Seat, and frees it together with the connection.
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
    // A connection may have several handshakes, but counts only once.
    if ((event & SSL_CB_HANDSHAKE_START) != 0 && !SSL_get_ex_data(connection, SeatIndex()))
        static_cast<ConnectionShares*>(SSL_CTX_get_app_data(SSL_get_SSL_CTX(connection)))->Take(connection);
}

void ConnectionShares::OnRecord(
    int isWritten, int /*version*/, int type, const void* bytes, std::size_t length, SSL* connection,
    void* /*argument*/)
{
    constexpr std::size_t k_shortestAnswer = 64; // bytes; shorter records are alerts and the like, not responses
    auto* const seat = static_cast<Seat*>(SSL_get_ex_data(connection, SeatIndex()));
    if (!seat || type != SSL3_RT_HEADER || length != SSL3_RT_HEADER_LENGTH)
        return;
    const auto* const header = static_cast<const std::uint8_t*>(bytes);
    const std::size_t size = std::size_t{header[3]} << 8 | header[4];
    if (isWritten == 0)
        seat->shares.Receive(*seat, size);
    else if (size >= k_shortestAnswer)
        seat->shares.Forget(*seat);
}

void ConnectionShares::Take(const SSL* connection)
{
    sockaddr_in address{};
    socklen_t size = sizeof address;
    getpeername(SSL_get_fd(connection), reinterpret_cast<sockaddr*>(&address), &size);
    auto seat = std::make_unique<Seat>(*this, address.sin_addr.s_addr, SSL_get_fd(connection));

    const std::scoped_lock lock(_mutex);
    const auto owner = _owners.find(seat->address);
    const std::size_t own = 1 + (owner == _owners.end() ? 0 : owner->second.seats.size());
    if (_isClosed || own + _taken.connections + 1 > _limits.connections ||
        SSL_set_ex_data(const_cast<SSL*>(connection), SeatIndex(), seat.get()) != 1)
    {
        shutdown(seat->socket, SHUT_RDWR); // makes the handshake fail
        return;
    }
    _taken.connections++;
    const Seat* const taken = seat.release(); // now owned by the connection
    _owners[taken->address].seats.insert(taken);
}

void ConnectionShares::Receive(Seat& seat, std::size_t bytes)
{
    constexpr std::size_t k_longestHead = 20'000; // bytes: a full TLS record, because the body may begin in it
    CurrentSeat() = &seat;
    const std::scoped_lock lock(_mutex);
    seat.bytes += bytes;
    std::size_t& own = _owners[seat.address].bytes;
    own += bytes;
    _taken.bytes += bytes;
    if (own + _taken.bytes > _limits.bytes || (!seat.isHeadRead && seat.bytes > k_longestHead))
        shutdown(seat.socket, SHUT_RDWR);
}

void ConnectionShares::Forget(Seat& seat)
{
    const std::scoped_lock lock(_mutex);
    _owners[seat.address].bytes -= seat.bytes;
    _taken.bytes -= std::exchange(seat.bytes, 0);
    seat.isHeadRead = false;
}

void ConnectionShares::Leave(Seat& seat)
{
    Forget(seat);
    if (CurrentSeat() == &seat)
        CurrentSeat() = nullptr;
    const std::scoped_lock lock(_mutex);
    const auto owner = _owners.find(seat.address);
    owner->second.seats.erase(&seat);
    _taken.connections--;
    if (owner->second.seats.empty())
        _owners.erase(owner);
}

void ConnectionShares::Close()
{
    const std::scoped_lock lock(_mutex);
    _isClosed = true;
    for (const auto& [address, owner] : _owners)
        for (const Seat* const seat : owner.seats)
            if (!seat->isAnswering)
                shutdown(seat->socket, SHUT_RD);
}

} // namespace ZUB
