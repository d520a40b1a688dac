#pragma once

#include "battle/online/GameMessages.h"
#include "platform/async/CancellationToken.h"
#include "platform/async/Task.h"
#include "platform/base/Disposable.h"
#include "platform/container/Inject.h"
#include "platform/net/Network.h"
#include "platform/net/Packet.h"

#include <functional>
#include <stdexcept>

namespace ZUB
{

// A single-use pass that lets one player join one battle.
struct BattlePass
{
    std::string address; // IPv4 address of the server that hosts the battle
    std::uint32_t pass = 0;
    int port = 0; // 0 means the port that was passed to GameClient::Connect
};

// Gets the pass for the player's latest battle from the server that the player is signed in to. The client only
// connects to the address in the pass: an address sent by a friend could be a trap, or mean the friend's localhost.
class IBattlePasses
{
public:
    virtual ~IBattlePasses() = default;
    virtual Platform::Task<BattlePass> GetPass(Platform::CancellationToken token) = 0;
};

// Thrown when the game server has disconnected or timed out. The client then shows a message, but reports no bug.
class GameServerLost final : public std::runtime_error
{
public:
    using std::runtime_error::runtime_error;
};

class GameClient;

class IGameClientHandler
{
public:
    virtual void OnConnected(GameClient& /*client*/) {}
    virtual void OnDisconnected(GameClient& /*client*/) {}
    // `reader` is positioned after the message's code.
    virtual void OnDataEvent(GameClient& client, GameMessageCode code, Platform::PacketReader& reader) = 0;

protected:
    ~IGameClientHandler() = default;
};

using DataStreamProvider = std::function<void(Platform::PacketWriter&)>;

// The client's connection to the game server during a match.
class GameClient final : public Platform::IDisposable
{
public:
    using Dependencies = Platform::Inject<Platform::INetwork, IBattlePasses>;
    // Both arguments must outlive this object.
    GameClient(Platform::INetwork& network, IBattlePasses& passes);
    ~GameClient() override { Dispose(); }
    GameClient(const GameClient&) = delete;
    GameClient& operator=(const GameClient&) = delete;

    // Gets the pass, then connects to the pass's address. The endpoint's address is ignored, because it may come from a
    // friend. The endpoint's port is only used if the pass has none.
    void Connect(const Platform::NetworkEndpoint& endpoint);

    // Messages are dropped while there is no connection.
    void SendReliableMessage(GameMessageCode code, const DataStreamProvider& payload = {});
    void SendMessage(GameMessageCode code, const DataStreamProvider& payload = {});

    // Call it once a frame. Passes received messages to the handler, which may be null.
    void Service(IGameClientHandler* handler);
    void FlushSend() { _driver->Flush(); }

    // Throws GameServerLost if the server has disconnected or couldn't be reached, or after a timeout of 10 seconds
    // without a message. Time in which the game was busy and didn't call Service doesn't count.
    void ThrowIfLost() const;
    // True after a second without a message, when the player should be told.
    bool IsSilent() const;

    void Dispose() override;

private:
    void ConnectWithPass();
    void Handle(const Platform::NetworkEvent& event, IGameClientHandler* handler);
    void Send(Platform::Delivery delivery, GameMessageCode code, const DataStreamProvider& payload);
    void CountSilence();

    Platform::INetwork& _network;
    IBattlePasses& _passes;
    const std::unique_ptr<Platform::INetworkDriver> _driver;
    Platform::ConnectionId _connection = 0;
    bool _isOpen = false;

    int _port = 0;
    std::optional<Platform::Task<BattlePass>> _pass; // the pending request, if there is one
    const Platform::CancellationSource _disposed;

    std::string _lostBecause; // empty while the connection isn't lost
    double _lastService;
    double _silence = 0; // seconds since the last message, without long frames
    Platform::PacketWriter _writer;
};

} // namespace ZUB
