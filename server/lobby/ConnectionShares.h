#pragma once

#include <cstddef>
#include <cstdint>
#include <map>
#include <mutex>
#include <openssl/ssl.h>
#include <set>

namespace ZUB
{

// Limits connections and memory per IP address, so that clients that never finish a request (Slowloris) can't lock
// everybody out: each connection holds a thread and its unanswered bytes. An address may take at most as much as is
// left free: a single address gets half of the total, three get a quarter each.
class ConnectionShares
{
public:
    struct Limits
    {
        std::size_t connections;
        std::size_t bytes; // received, and not answered yet
    };
    // The limits are totals over all addresses. The context's connections must not outlive this object.
    ConnectionShares(SSL_CTX* context, const Limits& limits);

    // Call this when the thread has read a request's header. Headers have a fixed size limit, because parsing one takes
    // thirty times its length in memory. From then on, only the address's share limits the request's size.
    static void AcceptHead();
    // Call this with true when the thread begins to answer a request, and with false once the answer is sent.
    static void SetAnswering(bool isAnswering);

    // Stops reading from all connections, except those whose request is being answered.
    void Close();

private:
    struct Seat
    {
        ConnectionShares& shares;
        std::uint32_t address; // IPv4
        int socket;
        std::size_t bytes = 0;
        bool isHeadRead = false;
        bool isAnswering = false;
    };
    struct Owner
    {
        std::set<const Seat*> seats;
        std::size_t bytes = 0;
    };

    static Seat*& CurrentSeat();
    static int SeatIndex();
    static void OnProgress(const SSL* connection, int event, int value);
    static void OnRecord(
        int isWritten, int version, int type, const void* bytes, std::size_t length, SSL* connection, void* argument);
    void Take(const SSL* connection);
    void Receive(Seat& seat, std::size_t bytes);
    void Forget(Seat& seat);
    void Leave(Seat& seat);

    const Limits _limits;
    std::mutex _mutex;
    std::map<std::uint32_t, Owner> _owners; // by address
    Limits _taken{};                        // in use by all addresses together
    bool _isClosed = false;
};

} // namespace ZUB
