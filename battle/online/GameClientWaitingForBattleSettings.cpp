#include "battle/online/GameClientWaitingForBattleSettings.h"

#include "platform/base/Log.h"
#include "platform/base/Text.h"

namespace ZUB
{

namespace Log = Platform::Log;

void GameClientWaitingForBattleSettings::OnConnected(GameClient& client)
{
    if (!_playerProperties)
        return;
    Log::Info("Sending player properties...");
    client.SendReliableMessage(GameMessageCode::PlayerProperties, [this](Platform::PacketWriter& writer) {
        writer.Text(_playerId, k_longText);
        _playerProperties->Write(writer);
    });
}

void GameClientWaitingForBattleSettings::OnDataEvent(
    GameClient& /*client*/, GameMessageCode code, Platform::PacketReader& reader)
{
    if (code != GameMessageCode::BattleSettings)
    {
        Log::Info(Platform::Format("Ignoring message with code {0}", ToText(code)));
        return;
    }
    const auto message = BattleSettingsMessage::Read(reader);
    if (!message)
    {
        Log::Warning("Ignoring malformed battle settings");
        return;
    }
    _playerIds.assign(message->playerIds.begin(), message->playerIds.end());
    _battleSettings = ToBattleSettings(*message);
}

} // namespace ZUB
