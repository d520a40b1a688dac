#include "battle/online/TransportInputAndTimeUpdater.h"

#include "battle/content/BattleSettings.h"
#include "battle/runtime/ClientServerPlayerInputs.h"
#include "platform/base/Log.h"
#include "platform/base/Text.h"

#include <algorithm>
#include <cmath>
#include <numeric>

namespace ZUB
{
namespace
{

namespace Log = Platform::Log;

constexpr float k_startupOffsetTime = -15; // seconds: the battle's time until the server first answers

// While the clock is off by more than `difference`, each frame corrects it by `step`. Both are in seconds.
struct ClockStep
{
    float difference;
    float step;
};
constexpr float k_jumpThreshold = 0.15f;
constexpr float k_tickDuration = 1 / 60.0f; // seconds
constexpr ClockStep k_steps[] = {{0.05f, k_tickDuration}, {k_tickDuration, 1 / 240.0f}, {1 / 120.0f, 1 / 960.0f}};

} // namespace

void ServerClock::RegisterSentMessage(int id, float time)
{
    _sentMessages[static_cast<std::size_t>(id % k_framesToAverageDeltas)] = {id, time};
}

void ServerClock::RegisterReceivedAckMessage(int id, float receivedAtTime)
{
    if (id < 0)
        return;
    if (auto& message = _sentMessages[static_cast<std::size_t>(id % k_framesToAverageDeltas)]; message.id == id)
        message.receivedAtTime = receivedAtTime;
}

std::optional<float> ServerClock::CalculateNewOffsetTime()
{
    _differences.clear();
    for (const SentMessageData& message : _sentMessages)
        if (message.receivedAtTime)
            _differences.push_back(*message.receivedAtTime - message.sentTime);
    if (_differences.empty())
        return std::nullopt;
    // Leaves out the highest fifth of the differences: the slowest packets, and those sent before the server's clock
    // started.
    const auto count = std::ssize(_differences) - std::ssize(_differences) / 5;
    const auto end = _differences.begin() + count;
    if (end != _differences.end())
        std::nth_element(_differences.begin(), end, _differences.end());
    return std::accumulate(_differences.begin(), end, 0.0f) / static_cast<float>(count);
}

float ServerClock::StepTowards(float offset, float target)
{
    const float difference = target - offset;
    if (std::abs(difference) > k_jumpThreshold)
        return target;
    for (const auto& [least, step] : k_steps)
        if (std::abs(difference) > least)
            return offset + std::copysign(step, difference);
    return offset;
}

TransportInputAndTimeUpdater::TransportInputAndTimeUpdater(
    const ITimeProvider& timeProvider, ClientServerBattleInputs& battleInputs, GameClient& gameClient,
    const BattleLocalSettings& settings, const Platform::FrameLoop& frameLoop)
    : _timeProvider(timeProvider), _battleInputs(battleInputs), _gameClient(gameClient),
      _localPlayerIndex(settings.localPlayerIndex), _clock(frameLoop, k_startupOffsetTime - timeProvider.GetTime())
{}

AdjustedTime TransportInputAndTimeUpdater::UpdateAndGetAdjustedTime()
{
    _gameClient.Service(this);
    _gameClient.ThrowIfLost();
    if (const auto target = _serverClock.CalculateNewOffsetTime())
    {
        // A steady clock is aligned to whole ticks. Corrections below one tick would only make it jitter.
        if (!_clock.IsSteady() || std::abs(*target - _clock.Offset()) > k_tickDuration)
            _clock.SetOffset(ServerClock::StepTowards(_clock.Offset(), *target));
    }
    else if (!_hasStarted) // otherwise a slowly loading client would start before the server answers
        _clock.SetOffset(k_startupOffsetTime - _timeProvider.GetTime());
    const AdjustedTime now = _clock.Advance(_timeProvider.GetTime());
    _hasStarted |= now.frame >= 0;
    return now;
}

void TransportInputAndTimeUpdater::OnDataEvent(
    GameClient& /*client*/, GameMessageCode code, Platform::PacketReader& reader)
{
    if (code == GameMessageCode::ClientGameInputAck)
    {
        if (const auto message = ClientGameInputAck::Read(reader))
            _serverClock.RegisterReceivedAckMessage(message->messageId, message->serverTime);
    }
    else if (code == GameMessageCode::ServerGameInput)
    {
        if (const auto message = ServerGameInput::Read(reader))
            Confirm(*message);
    }
    else
        Log::Info(Platform::Format("Ignoring message with code {0}", ToText(code)));
}

void TransportInputAndTimeUpdater::Confirm(const ServerGameInput& message)
{
    for (int slot = 0; slot < 2; slot++)
        if (message.players[static_cast<std::size_t>(slot)].firstIndex >
            _battleInputs.GetPlayerInputs(slot)->ServerInputCount())
            return; // the server never skips inputs, so this message is corrupt
    for (int slot = 0; slot < 2; slot++)
    {
        const InputRange& range = message.players[static_cast<std::size_t>(slot)];
        for (int i = 0; i < std::ssize(range.inputs); i++)
            _battleInputs.GetPlayerInputs(slot)->SetRemoteInput(
                range.firstIndex + i, range.inputs[static_cast<std::size_t>(i)]);
    }
}

ClientGameInput TransportInputAndTimeUpdater::NextMessage()
{
    ClientGameInput message;
    for (int slot = 0; slot < 2; slot++)
        message.confirmedCounts[static_cast<std::size_t>(slot)] =
            _battleInputs.GetPlayerInputs(slot)->ServerInputCount();
    message.localSlot = _localPlayerIndex;
    message.messageId = _nextMessageId++;

    const ClientServerPlayerInputs& inputs = *_battleInputs.GetPlayerInputs(_localPlayerIndex);
    const int first = inputs.ServerInputCount();
    const int end = std::min(inputs.InputCount(), first + k_maxInputsToSend);
    message.inputs.firstIndex = first;
    for (int i = first; i < end; i++)
        message.inputs.inputs.push_back(static_cast<std::uint8_t>(inputs.GetInput(i)));
    return message;
}

void TransportInputAndTimeUpdater::SendMessages()
{
    const ClientGameInput message = NextMessage();
    _serverClock.RegisterSentMessage(message.messageId, _timeProvider.GetTime());
    _gameClient.SendMessage(
        GameMessageCode::ClientGameInput, [&message](Platform::PacketWriter& writer) { message.Write(writer); });
    _gameClient.FlushSend();
}

} // namespace ZUB
