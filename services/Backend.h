#pragma once

#include "services/BackendError.h"
#include "services/BackendRequests.h"

#include <functional>

namespace ZUB
{

// An error, or the request's Answer.
using BackendReply = std::variant<
    BackendError, Done, SignInAnswer, GetPlayerInfoRequest::Answer, GetCatalogItemsRequest::Answer,
    GetStoreItemsRequest::Answer, GetUserInventoryRequest::Answer, ExecuteFunctionRequest::Answer,
    AddFriendRequest::Answer, GetFriendsRequest::Answer, GetLeaderboardRequest::Answer, GetChatTokenRequest::Answer,
    InitiateFileUploadRequest::Answer>;

// What answers requests: the backend inside the game (services/local) or a hosted one. The game talks to it through a
// BackendClient.
class IBackend
{
public:
    using Reply = std::function<void(BackendReply)>;

    virtual ~IBackend() = default;

    // The ticket tells who asks; empty before signing in. The reply may be called once, at any time and on any thread,
    // or never.
    virtual void Handle(const std::string& ticket, BackendRequest request, Reply reply) = 0;
};

} // namespace ZUB
