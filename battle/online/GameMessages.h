// The protocol between the client and the game server. Every message is a code and its payload.
#pragma once

#include "battle/content/BattleSettings.h"

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace Platform
{
class PacketReader;
class PacketWriter;
} // namespace Platform

namespace ZUB
{

enum class GameMessageCode : std::uint8_t
{
    None = 0,
    AssignSlot = 1,
    PlayerProperties = 2, // from the client
    BattleSettings = 3,   // from the server: both players and the arena
    Ready = 4,            // from the client: everything is loaded
    StartBattleTime = 5,
    ClientGameInput = 6,    // from the client, once a frame
    ServerGameInput = 7,    // from the server: confirmed inputs of both players
    ClientGameInputAck = 8, // from the server: for clock synchronisation
    SyncClock = 254,
    AckSyncClock = 255,
};

// For logs: the code's name, or its number if it has none.
std::string ToText(GameMessageCode code);

// The longest texts that messages can hold, in bytes.
constexpr std::size_t k_shortText = 29; // content ids
constexpr std::size_t k_nameText = 61;  // player names
constexpr std::size_t k_longText = 125; // player ids, arenas and URLs

constexpr int k_maxInputsToSend = 60; // the limit for one ClientGameInput

// Reading validates messages: one that is too short, too long or out of range is rejected as a whole.

// What a battle needs to know of a player.
struct PlayerProperties
{
    std::string name;
    std::int32_t seed = 0;
    int level = 0;
    int trophies = 0;
    std::string basicStateSet = "DefaultSet";
    std::vector<BattlerCard> deck; // at most 8 cards
    std::string readyPlayerMeUrl;

    void Write(Platform::PacketWriter& writer) const;
    static PlayerProperties Read(Platform::PacketReader& reader);
};

BattlerDefinition ToBattlerDefinition(const PlayerProperties& player);
BattlerViewDefinition ToBattlerViewDefinition(const PlayerProperties& player);
std::string ToText(const PlayerProperties& player); // a multi-line text for logs

struct BattleSettingsMessage
{
    std::string arena;
    std::array<std::string, 2> playerIds; // by player slot, like all arrays of two here
    std::array<PlayerProperties, 2> players;

    void Write(Platform::PacketWriter& writer) const;
    static std::optional<BattleSettingsMessage> Read(Platform::PacketReader& reader);
};

BattleSettings ToBattleSettings(const BattleSettingsMessage& message);

// Consecutive inputs of one player.
struct InputRange
{
    int firstIndex = 0;
    std::vector<std::uint8_t> inputs; // GameInputActions codes

    int EndIndex() const { return firstIndex + static_cast<int>(inputs.size()); }
};

struct ClientGameInput
{
    std::array<int, 2> confirmedCounts{}; // confirmed inputs that the client has received
    int localSlot = 0;
    int messageId = 0;
    InputRange inputs; // the local player's inputs that aren't confirmed yet

    void Write(Platform::PacketWriter& writer) const;
    static std::optional<ClientGameInput> Read(Platform::PacketReader& reader);
};

struct ServerGameInput
{
    std::array<InputRange, 2> players;

    void Write(Platform::PacketWriter& writer) const;
    static std::optional<ServerGameInput> Read(Platform::PacketReader& reader);
};

struct ClientGameInputAck
{
    int messageId = 0;
    float serverTime = 0; // when the message arrived, in seconds from the battle's start

    void Write(Platform::PacketWriter& writer) const;
    static std::optional<ClientGameInputAck> Read(Platform::PacketReader& reader);
};

} // namespace ZUB
