#include "player/accounts/BackendLinks.h"

#include "platform/base/Text.h"
#include "player/accounts/CredentialRequests.h"
#include "services/BackendClient.h"

namespace ZUB
{
namespace
{

ConflictAccountData CreateConflictAccountData(const PlayerInfo& info)
{
    ConflictAccountData account;
    if (info.playerProfile)
        account.username = info.playerProfile->displayName.value_or("");
    if (info.readOnlyData)
        if (const auto xp = info.readOnlyData->find("XP"); xp != info.readOnlyData->end())
            account.xp = Platform::ParseInt(xp->second).value_or(0);
    if (info.accountInfo)
        account.created = info.accountInfo->created;
    return account;
}

// Not cancellable, because it would then be unknown whether the identity was linked.
Platform::Task<> Link(Platform::Task<Done> answer)
{
    try
    {
        co_await answer;
    }
    catch (const BackendException& refusal)
    {
        if (refusal.Error().Is(BackendErrorCode::LinkedAccountAlreadyClaimed))
            throw LinkedAccountAlreadyClaimedException(refusal.Error().message);
        throw;
    }
}

template <typename Request>
Platform::Task<ConflictAccountData> Collect(IBackend& backend, Platform::FrameLoop& frames, Request request)
{
    request.info = {.playerProfile = true, .readOnlyData = true, .accountInfo = true};
    // A separate session, so that the player stays signed in to their own account.
    BackendClient client(backend, frames);
    const auto answer = co_await client.Call(std::move(request));
    co_return CreateConflictAccountData(answer.info.value_or(PlayerInfo()));
}

} // namespace

template <typename TCredential>
Platform::Task<> LinkToPlayFabController<TCredential>::Run(TCredential credential, bool forceLink)
{
    return Link(_backend.Call(LinkRequest(credential, forceLink)));
}

template <typename TCredential>
Platform::Task<ConflictAccountData> CollectLinkedAccountDataController<TCredential>::Run(TCredential credential)
{
    return Collect(_backend, _frames, SignInRequest(credential));
}

template class LinkToPlayFabController<FacebookLoginResult>;
template class LinkToPlayFabController<GooglePlayLoginResult>;
template class LinkToPlayFabController<GameCenterLoginResult>;
template class CollectLinkedAccountDataController<FacebookLoginResult>;
template class CollectLinkedAccountDataController<GooglePlayLoginResult>;
template class CollectLinkedAccountDataController<GameCenterLoginResult>;

} // namespace ZUB
