#pragma once

#include <cstddef>
#include <cstdint>
#include <map>
#include <mutex>
#include <openssl/ssl.h>
#include <set>

namespace ZUB
{

// Limits each IP address's connections and memory to what it leaves free for all others. Each connection holds a thread
// and its unanswered bytes, so clients that never finish a request (Slowloris) could otherwise lock everybody out. One
// address gets half of what there is; while three have a quarter each, a quarter is left.
class ConnectionShares
{
public:
    struct Limits
    {
        std::size_t connections;
        std::size_t bytes; // received, and not answered yet
    };
    // For all addresses together. Must outlive the context's connections.
    ConnectionShares(SSL_CTX* context, const Limits& limits);

    // Call this when the thread has read a request's header. From then on, only the address's share limits the
    // request's size. Headers have to be short, because each line of one takes thirty times its length in memory.
    static void AcceptHead();
    // Call this when the thread begins to answer a request, and when it has sent the answer.
    static void SetAnswering(bool isAnswering);

    // Stops reading from all connections, except where an answer is under way.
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
    Limits _taken{};                        // by all of them
    bool _isClosed = false;
};

} // namespace ZUB
