#include "metagame/FriendsSystemNodeGroup.h"

#include "framework/screens/FriendsSystemModel.h"
#include "metagame/OnlineStatusProvider.h"
#include "platform/base/Log.h"
#include "platform/base/Text.h"
#include "platform/frame/FrameLoop.h"
#include "propagator/DictionaryExtensions.h"
#include "services/BackendClient.h"

namespace ZUB
{
namespace
{

using Ids = FriendChallengeMessageIds;

const std::string k_chatAppId = "zub";
constexpr double k_connectInterval = 30;  // seconds between attempts to connect to the chat
constexpr double k_serviceInterval = 0.1; // seconds between updates of the chat client
constexpr double k_firstRetryDelay = 1;   // seconds until the first retry when getting a token fails
constexpr std::size_t k_maxFromStrangers = 20;

const char* NameOf(ChatState state)
{
    constexpr const char* k_names[] = {"Disconnected", "Connecting", "Connected"};
    return k_names[static_cast<int>(state)];
}

FriendStatus Plain(OnlineStatus status) { return {static_cast<int>(status), std::nullopt}; }

// Calls the function only when the counter has changed, because a new graph value also notifies its subscribers once
// without a change.
Platform::DisposableHandle OnChange(const SharedValue<int>& counter, std::function<void()> function)
{
    return counter->Subscribe([function = std::move(function), last = counter->GetSilently()](int count) mutable {
        if (std::exchange(last, count) != count)
            function();
    });
}

} // namespace

FriendsSystemNodeGroup::FriendsSystemNodeGroup(
    Propagator::NodeGraph& nodeGraph, Propagator::PriorityInterval priorityInterval, Platform::FrameLoop& frames,
    IObservableFriendsSystemModel& model, IObservableScreenStackModel& screenStack,
    const IOnlineStatusProvider& onlineStatus, BackendClient& backend, IChatService& chat)
    : ModelBase(nodeGraph, priorityInterval), _frames(frames), _backend(backend), _chat(chat.CreateClient(*this))
{
    auto& subscriptions = DisposableObjects();
    subscriptions.Add(OnChange(model.DirtyFlag(), [this] { LoadFriends(); }));
    subscriptions.Add(OnChange(model.PlayFabDirtyFlag(), [this] {
        LoadFriends();
        EnterChat();
    }));
    subscriptions.Add(screenStack.ScreenStack()->Subscribe([this, &onlineStatus](const auto& screens) {
        _onlineStatus = onlineStatus.GetOnlineStatus(screens);
        _chat->SetStatus(_onlineStatus);
    }));
    subscriptions.Add(frames.On(Platform::FrameEvent::Completions, [this] { ServiceChat(); }));
    LoadFriends();
    EnterChat();
}

void FriendsSystemNodeGroup::Dispose()
{
    _loading.Cancel();
    _entering.Cancel();
    _messages.Dispose();
    ModelBase::Dispose();
    _chat->Disconnect();
}

// The friends list

void FriendsSystemNodeGroup::LoadFriends()
{
    _loading.Cancel();
    _loading = Platform::CancellationSource();
    RunLoadFriends(_loading.Token()).Forget();
}

Platform::Task<> FriendsSystemNodeGroup::RunLoadFriends(Platform::CancellationToken token)
{
    auto& infos = *_friendInfos.ReactiveDictionary();
    try
    {
        std::vector<std::string> ids;
        for (const auto& other : co_await _backend.Call(GetFriendsRequest(), token))
        {
            const auto profile = other.profile.value_or(PlayerProfile());
            const FriendInfo info{
                other.displayName, profile.avatarUrl.value_or(""), profile.Statistic("Trophies"),
                profile.Statistic("XP")};
            if (const auto* former = infos.Find(other.playerId); !former || *former != info)
                infos.Set(other.playerId, info);
            ids.push_back(other.playerId);
        }
        Propagator::RemoveKeysExcept(infos, ids);
        _friendIds = std::move(ids);
        SyncFriends();
    }
    catch (const BackendException& error)
    {
        Platform::Log::Error(error.what());
        infos.Clear();
        _friendIds.reset();
    }
    for (const auto& received : std::exchange(_fromStrangers, {}))
        if (IsFriend(received.senderId))
            Receive(received);
}

// Adds the friends to the chat, because it only reports the status of players who were added.
void FriendsSystemNodeGroup::SyncFriends()
{
    if (_chat->State() != ChatState::Connected || !_friendIds)
        return;
    _chat->AddFriends(*_friendIds);

    auto& statuses = *_friendStatuses.ReactiveDictionary();
    std::vector<std::string> former = statuses.Keys();
    std::erase_if(former, [this](const std::string& id) { return IsFriend(id); });
    _chat->RemoveFriends(former);
    Propagator::RemoveKeysExcept(statuses, *_friendIds);
    for (const auto& id : *_friendIds)
        if (!statuses.ContainsKey(id))
            statuses.Set(id, FriendStatus{0, ""});
    UpdateChallengePending();
}

bool FriendsSystemNodeGroup::IsFriend(const std::string& playerId) const
{
    return _friendIds && std::ranges::find(*_friendIds, playerId) != _friendIds->end();
}

// The chat connection

void FriendsSystemNodeGroup::EnterChat()
{
    _entering.Cancel();
    _entering = Platform::CancellationSource();
    _chatToken.clear();
    _chat->Disconnect();
    RunEnterChat(_entering.Token()).Forget();
}

Platform::Task<> FriendsSystemNodeGroup::RunEnterChat(Platform::CancellationToken token)
{
    for (double pause = k_firstRetryDelay;; pause = std::min(2 * pause, k_connectInterval))
    {
        try
        {
            _chatToken = (co_await _backend.Call(GetChatTokenRequest{k_chatAppId}, token)).token;
            _nextConnect = 0;
            co_return;
        }
        catch (const BackendException& error)
        {
            Platform::Log::Warning(std::string("The chat can't be entered yet: ") + error.what());
        }
        co_await _frames.DelayRealTime(pause, token);
    }
}

void FriendsSystemNodeGroup::ServiceChat()
{
    const double now = _frames.RealTime();
    if (!_chatToken.empty() && _chat->State() == ChatState::Disconnected && now >= _nextConnect)
    {
        _nextConnect = now + k_connectInterval;
        _chat->Connect({_backend.PlayerId(), _chatToken, static_cast<int>(OnlineStatus::Online)});
    }
    if (now - _lastService >= k_serviceInterval)
    {
        _lastService = now;
        _chat->Service();
    }
}

void FriendsSystemNodeGroup::OnChatStateChanged(ChatState state)
{
    Platform::Log::Info(Platform::Format("Chat state changed to {0}", NameOf(state)));
    if (state != ChatState::Connected)
        return ShowAllFriendsOffline();
    _chat->SetStatus(_onlineStatus);
    if (!_friendIds) // an earlier attempt to load the friends list failed
        LoadFriends();
    SyncFriends();
}

// Resets every status, because the next connection only reports friends who are online.
void FriendsSystemNodeGroup::ShowAllFriendsOffline()
{
    for (const auto& id : _friendStatuses.ReactiveDictionary()->Keys())
        SetStatus(id, Plain(OnlineStatus::Offline));
}

// Messages from friends

void FriendsSystemNodeGroup::OnStatusUpdate(
    const std::string& playerId, int status, const std::optional<std::string>& message)
{
    Platform::Log::Info(Platform::Format("Status update for {0}: {1}", playerId, status));
    if (status == 0 || !IsChallenging(GetFriendStatus(playerId))) // only the offline status ends a challenge
        SetStatus(playerId, {status, message});
}

void FriendsSystemNodeGroup::OnPrivateMessage(const std::string& senderId, const std::string& text)
{
    Platform::Log::Info(Platform::Format("Got private message from {0}: {1}", senderId, text));
    const auto message = ReadFriendMessage(text);
    if (!message)
        return Platform::Log::Warning("A private message can't be read");
    if (IsFriend(senderId))
        return Says(*message, Ids::FriendshipChangedMessage) ? LoadFriends() : Receive({senderId, *message});

    // The sender may have become a friend since the list was loaded.
    if (_fromStrangers.empty())
        LoadFriends();
    if (_fromStrangers.size() < k_maxFromStrangers)
        _fromStrangers.push_back({senderId, *message});
}

void FriendsSystemNodeGroup::Receive(const Received& received)
{
    if (Says(received.message, Ids::ChallengeFriendMessage))
        SetStatus(received.senderId, Plain(OnlineStatus::Challenging));
    else if (Says(received.message, Ids::CancelChallengeMessage))
        SetStatus(received.senderId, Plain(OnlineStatus::Online));
    // If both players have challenged each other and the friend accepts first, the friend's challenge is over.
    else if (Says(received.message, Ids::AcceptChallengeMessage) && IsChallenging(GetFriendStatus(received.senderId)))
        SetStatus(received.senderId, Plain(OnlineStatus::Online));
    _messages.OnNext(received);
}

void FriendsSystemNodeGroup::SetStatus(const std::string& playerId, FriendStatus status)
{
    _friendStatuses.ReactiveDictionary()->Set(playerId, std::move(status));
    UpdateChallengePending();
}

void FriendsSystemNodeGroup::UpdateChallengePending()
{
    bool isPending = false;
    for (const auto& [id, status] : *_friendStatuses.ReactiveDictionary())
        isPending |= IsChallenging(status);
    _hasChallengePending.Set(isPending);
}

FriendStatus FriendsSystemNodeGroup::GetFriendStatus(const std::string& friendPlayFabId) const
{
    return _friendStatuses.ValueMap()->GetSilently(friendPlayFabId);
}

// Messages to friends

void FriendsSystemNodeGroup::ChallengeFriend(const std::string& friendPlayFabId)
{
    SendFriendMessage(friendPlayFabId, std::string(Ids::ChallengeFriendMessage));
}

void FriendsSystemNodeGroup::CancelChallenge(const std::string& friendPlayFabId)
{
    SendFriendMessage(friendPlayFabId, std::string(Ids::CancelChallengeMessage));
}

void FriendsSystemNodeGroup::AcceptChallenge(const std::string& friendPlayFabId)
{
    SetStatus(friendPlayFabId, Plain(OnlineStatus::Online));
    SendFriendMessage(friendPlayFabId, std::string(Ids::AcceptChallengeMessage));
}

void FriendsSystemNodeGroup::SendFriendMessage(const std::string& friendPlayFabId, const FriendMessage& message)
{
    _chat->SendPrivateMessage(friendPlayFabId, ToText(message));
}

Platform::DisposableHandle FriendsSystemNodeGroup::SubscribeToFriendMessage(MessageHandler handler)
{
    return _messages.Subscribe(
        [handler = std::move(handler)](const Received& received) { handler(received.senderId, received.message); });
}

} // namespace ZUB
