#include "battle/online/GameClient.h"

#include "platform/base/Log.h"
#include "platform/base/Text.h"

#include <algorithm>

namespace ZUB
{
namespace
{

constexpr double k_timeout = 10; // seconds without a message until the connection counts as lost
// In seconds. Longer frames don't count as the server's silence, because the client itself was busy.
constexpr double k_longestFrame = 0.5;

} // namespace

using Platform::Delivery;
using Platform::NetworkEvent;
namespace Log = Platform::Log;

GameClient::GameClient(Platform::INetwork& network, IBattlePasses& passes)
    : _network(network), _passes(passes), _driver(network.CreateDriver()), _lastService(network.Now())
{}

void GameClient::Connect(const Platform::NetworkEndpoint& endpoint)
{
    _port = endpoint.port;
    _pass = _passes.GetPass(_disposed.Token());
}

void GameClient::ConnectWithPass()
{
    const Platform::Task<BattlePass> pass = *std::exchange(_pass, std::nullopt);
    if (!pass.IsCompleted())
    {
        pass.Forget(); // logs the failure
        _lostBecause = "The server gives no pass for the battle.";
        return;
    }
    const BattlePass& found = pass.Result();
    _connection = _driver->Connect({found.address, found.port != 0 ? found.port : _port}, found.pass);
}

void GameClient::Send(Delivery delivery, GameMessageCode code, const DataStreamProvider& payload)
{
    if (!_isOpen)
        return;
    _writer.Clear();
    _writer.Byte(static_cast<std::uint8_t>(code));
    if (payload)
        payload(_writer);
    _driver->Send(_connection, delivery, _writer.Written());
}

void GameClient::SendReliableMessage(GameMessageCode code, const DataStreamProvider& payload)
{
    Log::Info(Platform::Format("Sending reliable message with code {0}", ToText(code)));
    Send(Delivery::Reliable, code, payload);
}

void GameClient::SendMessage(GameMessageCode code, const DataStreamProvider& payload)
{
    Send(Delivery::Unreliable, code, payload);
}

void GameClient::Service(IGameClientHandler* handler)
{
    CountSilence();
    if (_pass && _pass->HasEnded())
        ConnectWithPass();
    _driver->Update();
    if (_connection == 0 && !_pass)
        Log::Info("Initialize not called or something went wrong during connect");
    while (_connection != 0)
    {
        const auto event = _driver->NextEvent();
        if (!event)
            return;
        _silence = 0;
        Handle(*event, handler);
    }
}

void GameClient::CountSilence()
{
    const double now = _network.Now();
    if (const double passed = now - std::exchange(_lastService, now); passed < k_longestFrame)
        _silence += passed;
}

void GameClient::Handle(const NetworkEvent& event, IGameClientHandler* handler)
{
    switch (event.type)
    {
    case NetworkEvent::Type::Connected:
        Log::Info("We are now connected to the server");
        _isOpen = true;
        if (handler)
            handler->OnConnected(*this);
        return;
    case NetworkEvent::Type::Disconnected:
        Log::Info("Client got disconnected from server");
        _lostBecause = _isOpen ? "The game server has ended the connection." : "The game server can't be reached.";
        _isOpen = false;
        if (handler)
            handler->OnDisconnected(*this);
        _connection = 0;
        return;
    case NetworkEvent::Type::Data:
        Platform::PacketReader reader(event.data);
        const auto code = static_cast<GameMessageCode>(reader.Byte());
        if (handler)
            handler->OnDataEvent(*this, code, reader);
        return;
    }
}

void GameClient::ThrowIfLost() const
{
    if (!_lostBecause.empty())
        throw GameServerLost(_lostBecause);
    if (_silence > k_timeout)
        throw GameServerLost("The game server doesn't answer any more.");
}

bool GameClient::IsSilent() const
{
    constexpr double k_silenceThreshold = 1; // seconds
    return _silence > k_silenceThreshold;
}

void GameClient::Dispose()
{
    _disposed.Cancel();
    _pass.reset();
    if (_connection == 0)
        return;
    _driver->Disconnect(std::exchange(_connection, 0));
    _driver->Update();
    _isOpen = false;
}

} // namespace ZUB
