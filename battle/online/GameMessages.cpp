#include "battle/online/GameMessages.h"

#include "platform/base/Text.h"
#include "platform/net/Packet.h"
#include "simulation/GameInputActions.h"

#include <algorithm>
#include <cmath>

namespace ZUB
{
namespace
{

using Platform::Format;
using Platform::PacketReader;
using Platform::PacketWriter;

constexpr std::size_t k_maxCards = 8;
constexpr float k_longestBattle = 24 * 60 * 60; // seconds; later times are invalid

// Drops an avatar URL that is too long, because a truncated one is useless.
std::string_view DropIfTooLong(std::string_view text) { return text.size() <= k_longText ? text : std::string_view(); }

void WriteRange(PacketWriter& writer, const InputRange& range)
{
    writer.Int(range.firstIndex);
    writer.Int(range.EndIndex());
    writer.Bytes(range.inputs);
}

InputRange ReadRange(PacketReader& reader)
{
    constexpr auto k_lastInput = static_cast<std::uint8_t>(GameInputActions::Super32);
    InputRange range{reader.Int()};
    range.inputs = reader.Bytes(std::int64_t{reader.Int()} - range.firstIndex);
    if (range.firstIndex < 0 || std::ranges::any_of(range.inputs, [](auto input) { return input > k_lastInput; }))
        reader.Reject();
    return range;
}

template <typename Message>
std::optional<Message> IfWhole(const PacketReader& reader, Message message)
{
    return reader.IsWhole() ? std::optional(std::move(message)) : std::nullopt;
}

} // namespace

std::string ToText(GameMessageCode code)
{
    switch (code)
    {
    case GameMessageCode::None:
        return "None";
    case GameMessageCode::AssignSlot:
        return "AssignSlot";
    case GameMessageCode::PlayerProperties:
        return "PlayerProperties";
    case GameMessageCode::BattleSettings:
        return "BattleSettings";
    case GameMessageCode::Ready:
        return "Ready";
    case GameMessageCode::StartBattleTime:
        return "StartBattleTime";
    case GameMessageCode::ClientGameInput:
        return "ClientGameInput";
    case GameMessageCode::ServerGameInput:
        return "ServerGameInput";
    case GameMessageCode::ClientGameInputAck:
        return "ClientGameInputAck";
    case GameMessageCode::SyncClock:
        return "SyncClock";
    case GameMessageCode::AckSyncClock:
        return "AckSyncClock";
    }
    return std::to_string(static_cast<int>(code));
}

void PlayerProperties::Write(PacketWriter& writer) const
{
    writer.Text(name, k_nameText);
    writer.Int(seed);
    writer.Int(level);
    writer.Int(trophies);
    writer.Text(basicStateSet, k_shortText);
    const std::size_t count = std::min(deck.size(), k_maxCards);
    writer.Int(static_cast<int>(count));
    for (std::size_t i = 0; i < count; i++)
    {
        writer.Text(deck[i].cardId, k_shortText);
        writer.Int(deck[i].level);
    }
    writer.Text(DropIfTooLong(readyPlayerMeUrl), k_longText);
}

PlayerProperties PlayerProperties::Read(PacketReader& reader)
{
    PlayerProperties player;
    player.name = reader.Text(k_nameText);
    player.seed = reader.Int();
    player.level = reader.Int();
    player.trophies = reader.Int();
    if (std::string id = reader.Text(k_shortText); !id.empty())
        player.basicStateSet = std::move(id);
    const int count = reader.Int();
    if (count > static_cast<int>(k_maxCards))
        reader.Reject();
    for (int i = 0; i < count && !reader.IsMalformed(); i++)
    {
        std::string id = reader.Text(k_shortText);
        player.deck.push_back({std::move(id), reader.Int()});
    }
    player.readyPlayerMeUrl = reader.Text(k_longText);
    return player;
}

BattlerDefinition ToBattlerDefinition(const PlayerProperties& player)
{
    return {static_cast<std::uint32_t>(player.seed), player.level, player.trophies, player.basicStateSet, player.deck};
}

BattlerViewDefinition ToBattlerViewDefinition(const PlayerProperties& player)
{
    return {player.name, player.readyPlayerMeUrl};
}

std::string ToText(const PlayerProperties& player)
{
    std::string text = Format(
        "Name: {0}\nSeed: {1}\nLevel: {2}\nTrophies: {3}\nBasicStateSet: {4}\nDeck:\n", player.name, player.seed,
        player.level, player.trophies, player.basicStateSet);
    for (const BattlerCard& card : player.deck)
        text += Format("{0} lvl {1}\n", card.cardId, card.level);
    return text + Format("ReadyPlayerMeUrl: {0}\n", player.readyPlayerMeUrl);
}

void BattleSettingsMessage::Write(PacketWriter& writer) const
{
    writer.Text(arena, k_longText);
    for (const std::string& id : playerIds)
        writer.Text(id, k_longText);
    for (const PlayerProperties& player : players)
        player.Write(writer);
}

std::optional<BattleSettingsMessage> BattleSettingsMessage::Read(PacketReader& reader)
{
    BattleSettingsMessage message;
    message.arena = reader.Text(k_longText);
    for (std::string& id : message.playerIds)
        id = reader.Text(k_longText);
    for (PlayerProperties& player : message.players)
        player = PlayerProperties::Read(reader);
    return IfWhole(reader, std::move(message));
}

BattleSettings ToBattleSettings(const BattleSettingsMessage& message)
{
    BattleSettings settings;
    settings.battleViewDefinition.battleArena = message.arena;
    for (const PlayerProperties& player : message.players)
    {
        settings.battleDefinition.battlers.push_back(ToBattlerDefinition(player));
        settings.battleViewDefinition.battlerViews.push_back(ToBattlerViewDefinition(player));
    }
    return settings;
}

void ClientGameInput::Write(PacketWriter& writer) const
{
    for (const int count : confirmedCounts)
        writer.Int(count);
    writer.Int(localSlot);
    writer.Int(messageId);
    WriteRange(writer, inputs);
}

std::optional<ClientGameInput> ClientGameInput::Read(PacketReader& reader)
{
    ClientGameInput message;
    for (int& count : message.confirmedCounts)
        count = reader.Int();
    message.localSlot = reader.Int();
    message.messageId = reader.Int();
    message.inputs = ReadRange(reader);
    if (std::ranges::min(message.confirmedCounts) < 0 || message.inputs.inputs.size() > k_maxInputsToSend)
        reader.Reject();
    return IfWhole(reader, std::move(message));
}

void ServerGameInput::Write(PacketWriter& writer) const
{
    for (const InputRange& range : players)
        WriteRange(writer, range);
}

std::optional<ServerGameInput> ServerGameInput::Read(PacketReader& reader)
{
    ServerGameInput message;
    for (InputRange& range : message.players)
        range = ReadRange(reader);
    return IfWhole(reader, std::move(message));
}

void ClientGameInputAck::Write(PacketWriter& writer) const
{
    writer.Int(messageId);
    writer.Float(serverTime);
}

std::optional<ClientGameInputAck> ClientGameInputAck::Read(PacketReader& reader)
{
    ClientGameInputAck message;
    message.messageId = reader.Int();
    message.serverTime = reader.Float();
    if (!(std::abs(message.serverTime) < k_longestBattle)) // also rejects NaN
        reader.Reject();
    return IfWhole(reader, message);
}

} // namespace ZUB
