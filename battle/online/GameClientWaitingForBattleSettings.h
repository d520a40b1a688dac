#pragma once

#include "battle/content/BattleSettings.h"
#include "battle/online/GameClient.h"

namespace ZUB
{

// Handles the game server's messages until the battle's settings have arrived.
class GameClientWaitingForBattleSettings final : public IGameClientHandler
{
public:
    GameClientWaitingForBattleSettings() = default;
    // Sends the player's properties once connected. Our own server ignores them, because it knows its players.
    GameClientWaitingForBattleSettings(std::string playerId, PlayerProperties playerProperties)
        : _playerId(std::move(playerId)), _playerProperties(std::move(playerProperties))
    {}

    const std::vector<std::string>& PlayerIds() const { return _playerIds; } // by slot
    const std::optional<ZUB::BattleSettings>& BattleSettings() const { return _battleSettings; }

    void OnConnected(GameClient& client) override;
    void OnDataEvent(GameClient& client, GameMessageCode code, Platform::PacketReader& reader) override;

private:
    std::string _playerId;
    std::optional<PlayerProperties> _playerProperties;
    std::vector<std::string> _playerIds;
    std::optional<ZUB::BattleSettings> _battleSettings;
};

} // namespace ZUB
