#pragma once

#include <cstddef>
#include <cstdint>
#include <map>
#include <mutex>
#include <openssl/ssl.h>
#include <set>

namespace ZUB
{

// Ends connections from an address that takes more than it leaves free for all others. Each holds a thread for as long
// as its owner likes, and all that has been said in it so far: who never finished could else shut everybody out, or use
// up the memory. One address gets half of what there is; while three have a quarter each, a quarter is left.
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

    // The head of the request that this thread reads is whole: its body may be as long as the address has room for.
    // Heads are short, as each line of one takes thirty times its length in memory.
    static void AcceptHead();

    // Nobody is listened to any more. What is being answered still reaches its game.
    void Close();

private:
    struct Seat
    {
        ConnectionShares& shares;
        std::uint32_t address; // IPv4
        int socket;
        std::size_t bytes = 0;
        bool isHeadRead = false;
    };
    struct Owner
    {
        std::set<int> sockets;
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
