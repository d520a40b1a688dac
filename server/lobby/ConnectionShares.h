#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <mutex>
#include <openssl/ssl.h>
#include <set>

namespace ZUB
{

// Ends connections from an address that has too many already. Each holds a thread for as long as its owner likes, who
// could else shut everybody out by never finishing what they say.
class ConnectionShares
{
public:
    // Must outlive the context's connections.
    ConnectionShares(SSL_CTX* context, int mostPerAddress);

    // Nobody is listened to any more. What is being answered still reaches its game.
    void Close();

private:
    struct Seat
    {
        ConnectionShares& shares;
        std::uint32_t address; // IPv4
        int socket;
    };

    static int SeatIndex();
    static void OnProgress(const SSL* connection, int event, int value);
    void Take(const SSL* connection);
    void Leave(const Seat& seat);

    const int _mostPerAddress;
    std::mutex _mutex;
    std::map<std::uint32_t, std::set<int>> _sockets; // by address
    bool _isClosed = false;
};

} // namespace ZUB
