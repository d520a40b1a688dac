#pragma once

#include "battle/online/GameClient.h"
#include "battle/runtime/BattleClock.h"

#include <array>
#include <optional>
#include <vector>

namespace ZUB
{

class ClientServerBattleInputs;
struct BattleLocalSettings;

// Clock synchronisation: finds the offset by which the local clock must run ahead, so that inputs reach the server in
// time for their ticks. The offset is calculated from the times when messages were sent and received.
class ServerClock
{
public:
    void RegisterSentMessage(int id, float time);
    void RegisterReceivedAckMessage(int id, float receivedAtTime); // ignored if the message is too old
    std::optional<float> CalculateNewOffsetTime();

    // One frame's step from the current offset towards `target`. Small corrections are so slow that nobody sees them.
    static float StepTowards(float offset, float target);

private:
    static constexpr int k_framesToAverageDeltas = 120;

    struct SentMessageData
    {
        int id = -1;
        float sentTime = 0; // by the local clock
        std::optional<float> receivedAtTime;
    };

    std::array<SentMessageData, k_framesToAverageDeltas> _sentMessages;
    std::vector<float> _differences;
};

// An online battle's clock and connection: receives confirmed inputs from the server, and sends unconfirmed ones.
class TransportInputAndTimeUpdater final : public IBattleNetworkAndTimeUpdater, private IGameClientHandler
{
public:
    using Dependencies =
        Platform::Inject<ITimeProvider, ClientServerBattleInputs, GameClient, BattleLocalSettings, Platform::FrameLoop>;
    // All arguments must outlive this object. `timeProvider` must return real time, not game time.
    TransportInputAndTimeUpdater(
        const ITimeProvider& timeProvider, ClientServerBattleInputs& battleInputs, GameClient& gameClient,
        const BattleLocalSettings& settings, const Platform::FrameLoop& frameLoop);

    void SetReadyToStart() override { _gameClient.SendReliableMessage(GameMessageCode::Ready); }
    // Throws GameServerLost.
    AdjustedTime UpdateAndGetAdjustedTime() override;
    void SendMessages() override;

private:
    void OnDataEvent(GameClient& client, GameMessageCode code, Platform::PacketReader& reader) override;
    void Confirm(const ServerGameInput& message);
    ClientGameInput NextMessage();

    const ITimeProvider& _timeProvider;
    ClientServerBattleInputs& _battleInputs;
    GameClient& _gameClient;
    const int _localPlayerIndex;
    BattleClock _clock;
    ServerClock _serverClock;
    int _nextMessageId = 0;
    bool _hasStarted = false; // set at tick 0; the clock then runs even if the server is silent
};

} // namespace ZUB
