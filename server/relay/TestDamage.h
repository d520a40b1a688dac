#pragma once

#include "battle/online/GameMessages.h"
#include "platform/base/Random.h"
#include "platform/net/Network.h"
#include "platform/net/Packet.h"

#include <deque>
#include <map>

namespace ZUB
{

// For fuzz tests: a network that delivers damaged copies of a message before the message itself.
class DamagingNetwork final : public Platform::INetwork
{
public:
    DamagingNetwork(Platform::INetwork& network, std::uint64_t seed) : _network(network), _random(seed) {}

    bool isOn = false;
    std::map<GameMessageCode, int> copies; // number of damaged copies, by the original's type

    std::unique_ptr<Platform::INetworkDriver> CreateDriver() override { return std::make_unique<Driver>(*this); }
    double Now() const override { return _network.Now(); }

private:
    using Bytes = std::vector<std::uint8_t>;

    class Driver final : public Platform::INetworkDriver
    {
    public:
        explicit Driver(DamagingNetwork& network) : _network(network), _driver(network._network.CreateDriver()) {}

        bool Listen(int port, int mostConnections, PassCheck isValid) override
        {
            return _driver->Listen(port, mostConnections, std::move(isValid));
        }
        int ListeningPort() const override { return _driver->ListeningPort(); }
        Platform::ConnectionId Connect(const Platform::NetworkEndpoint& endpoint, std::uint32_t pass) override
        {
            return _driver->Connect(endpoint, pass);
        }
        void Disconnect(Platform::ConnectionId connection) override { _driver->Disconnect(connection); }
        void Update(int timeoutMs) override { _driver->Update(timeoutMs); }
        void Flush() override { _driver->Flush(); }

        void Send(
            Platform::ConnectionId connection, Platform::Delivery delivery, std::span<const std::uint8_t> data) override
        {
            for (const Bytes& copy : _network.Damaged({data.begin(), data.end()}))
                _driver->Send(connection, delivery, copy);
            _driver->Send(connection, delivery, data);
        }

        std::optional<Platform::NetworkEvent> NextEvent() override
        {
            if (_events.empty())
                while (auto event = _driver->NextEvent())
                {
                    if (event->type == Platform::NetworkEvent::Type::Data)
                        for (Bytes& copy : _network.Damaged(event->data))
                            _events.push_back({event->type, event->connection, 0, event->delivery, std::move(copy)});
                    _events.push_back(std::move(*event));
                }
            if (_events.empty())
                return std::nullopt;
            auto event = std::move(_events.front());
            _events.pop_front();
            return event;
        }

    private:
        DamagingNetwork& _network;
        const std::unique_ptr<Platform::INetworkDriver> _driver;
        std::deque<Platform::NetworkEvent> _events;
    };

    // Returns damaged copies of the message: more of them if its type is rare.
    std::vector<Bytes> Damaged(const Bytes& message)
    {
        std::vector<Bytes> damaged;
        const auto code = static_cast<GameMessageCode>(message[0]);
        const bool isFrequent = code >= GameMessageCode::ClientGameInput;
        for (int i = 0; isOn && i < (isFrequent ? 1 : 2000); i++)
            if (Bytes copy = Damage(message); !LooksSound(code, copy))
                damaged.push_back(std::move(copy));
        copies[code] += static_cast<int>(damaged.size());
        return damaged;
    }

    Bytes Damage(Bytes message)
    {
        const int size = static_cast<int>(message.size());
        const int kind = _random.Range(0, 3);
        if (kind == 0 && size > 1)
            message.resize(static_cast<std::size_t>(_random.Range(1, size)));
        else if (kind == 1 || size == 1)
            message.resize(message.size() + static_cast<std::size_t>(_random.Range(1, 100)), 1);
        else
            for (int i = _random.Range(0, 3); i >= 0; i--)
                message[static_cast<std::size_t>(_random.Range(1, size))] =
                    static_cast<std::uint8_t>(_random.Range(0, 256));
        return message;
    }

    // Whether the damaged copy is a valid message from the server with another input or name, which no client could
    // detect. Changed inputs from a client do no harm, because the server sends them to both players.
    static bool LooksSound(GameMessageCode code, const Bytes& message)
    {
        Platform::PacketReader reader(message);
        reader.Byte();
        switch (code)
        {
        case GameMessageCode::BattleSettings:
            return BattleSettingsMessage::Read(reader).has_value();
        case GameMessageCode::ServerGameInput:
            return ServerGameInput::Read(reader).has_value();
        case GameMessageCode::ClientGameInputAck:
            return ClientGameInputAck::Read(reader).has_value();
        default:
            return false;
        }
    }

    Platform::INetwork& _network;
    Platform::Random _random;
};

} // namespace ZUB
