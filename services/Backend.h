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

// The backend, either inside the client (services/local) or on a server. Requests are sent through a BackendClient,
// not directly.
class IBackend
{
public:
    using Reply = std::function<void(BackendReply)>;

    virtual ~IBackend() = default;

    // The ticket identifies the caller; it is empty before signing in. Calls `reply` at most once, at any time and on
    // any thread.
    virtual void Handle(const std::string& ticket, BackendRequest request, Reply reply) = 0;
};

} // namespace ZUB
