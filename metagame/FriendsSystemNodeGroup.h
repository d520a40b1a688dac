#pragma once

#include "framework/screens/FriendChallenges.h"
#include "metagame/IFriendsSystem.h"
#include "platform/async/CancellationToken.h"
#include "platform/async/Task.h"
#include "platform/reactive/Subject.h"
#include "propagator/ModelBase.h"
#include "services/Chat.h"

namespace Platform
{
class FrameLoop;
}

namespace ZUB
{

class BackendClient;
class IObservableFriendsSystemModel;
class IObservableScreenStackModel;
class IOnlineStatusProvider;

// The friends list comes from the backend, the friends' online status and challenges come from the chat. Without the
// chat the list still works, but all friends appear offline.
class FriendsSystemNodeGroup final : public Propagator::ModelBase,
                                     public IFriendsSystemNodeGroup,
                                     public IObservableFriendsSystem,
                                     public IObservableChallengePending,
                                     private IChatListener
{
public:
    using Dependencies = Platform::Inject<
        Propagator::NodeGraph, Propagator::PriorityInterval, Platform::FrameLoop, IObservableFriendsSystemModel,
        IObservableScreenStackModel, IOnlineStatusProvider, BackendClient, IChatService>;
    FriendsSystemNodeGroup(
        Propagator::NodeGraph& nodeGraph, Propagator::PriorityInterval priorityInterval, Platform::FrameLoop& frames,
        IObservableFriendsSystemModel& model, IObservableScreenStackModel& screenStack,
        const IOnlineStatusProvider& onlineStatus, BackendClient& backend, IChatService& chat);

    void Dispose() override;

    FriendStatus GetFriendStatus(const std::string& friendPlayFabId) const override;
    void ChallengeFriend(const std::string& friendPlayFabId) override;
    void CancelChallenge(const std::string& friendPlayFabId) override;
    void AcceptChallenge(const std::string& friendPlayFabId) override;
    void SendFriendMessage(const std::string& friendPlayFabId, const FriendMessage& message) override;
    Platform::DisposableHandle SubscribeToFriendMessage(MessageHandler handler) override;

    const SharedValue<Platform::SharedList<std::string>>& Friends() const override { return _friends; }
    const SharedMap<FriendInfo>& FriendInfos() const override { return _friendInfos.ValueMap(); }
    const SharedMap<FriendStatus>& FriendStatuses() const override { return _friendStatuses.ValueMap(); }
    const SharedValue<bool>& HasChallengePending() const override { return _hasChallengePending.Value(); }

private:
    struct Received
    {
        std::string senderId;
        FriendMessage message;
    };

    void OnChatStateChanged(ChatState state) override;
    void OnPrivateMessage(const std::string& senderId, const std::string& text) override;
    void OnStatusUpdate(const std::string& playerId, int status, const std::optional<std::string>& message) override;

    void LoadFriends();
    Platform::Task<> RunLoadFriends(Platform::CancellationToken token);
    void EnterChat();
    Platform::Task<> RunEnterChat(Platform::CancellationToken token);
    void ServiceChat();
    void SyncFriends();
    void ShowAllFriendsOffline();

    void Receive(const Received& received);
    void SetStatus(const std::string& playerId, FriendStatus status);
    void UpdateChallengePending();
    bool IsFriend(const std::string& playerId) const;

    Platform::FrameLoop& _frames;
    BackendClient& _backend;
    Platform::CancellationSource _loading;
    Platform::CancellationSource _entering;

    MapField<std::string, FriendInfo> _friendInfos{*this};
    SharedValue<Platform::SharedList<std::string>> _friends{_friendInfos.ValueMap()};
    MapField<std::string, FriendStatus> _friendStatuses{*this};
    Field<bool> _hasChallengePending{*this};
    std::optional<std::vector<std::string>> _friendIds; // nullopt until loaded
    Platform::Subject<Received> _messages;
    std::vector<Received> _fromStrangers; // held back until the reloaded list shows who is a friend

    std::unique_ptr<IChatClient> _chat;
    std::string _chatToken;
    int _onlineStatus = 0;
    double _nextConnect = 0;
    double _lastService = 0;
};

} // namespace ZUB
