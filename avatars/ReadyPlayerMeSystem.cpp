#include "avatars/ReadyPlayerMeSystem.h"

#include "avatars/ExtendedAvatarAPIRequests.h"
#include "platform/base/Log.h"
#include "platform/frame/FrameLoop.h"
#include "propagator/ValueExtensions.h"

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

namespace
{

using Session = std::shared_ptr<ReactiveProperty<UserSession>>;

template <typename T>
ByAssetType<T> Grouped(std::vector<T> assets)
{
    std::map<AssetType, std::vector<T>> groups;
    for (T& asset : assets)
        groups[asset.assetType].push_back(std::move(asset));
    return std::make_shared<const std::map<AssetType, std::vector<T>>>(std::move(groups));
}

// Stores the converted answer in the output, which keeps its value if the request fails.
template <typename Answer, typename Output, typename Convert>
Task<> Store(Task<Answer> request, CancellationToken token, Output output, Convert convert)
{
    try
    {
        Answer answer = co_await request;
        if (!token.IsCancellationRequested())
            output->SetValue(convert(std::move(answer)));
    }
    catch (const std::exception& failure)
    {
        Log::Info("The avatar service didn't answer: " + std::string(failure.what()));
    }
}

// Repeats the request ask(requests, user) whenever the user changes. Without a user, the value is empty.
template <typename Value, typename Ask, typename Convert>
SharedValue<Value> Serve(
    NodeGroupComposer& composer, AvatarAuthentication& authentication, const Session& session, Ask ask, Convert convert)
{
    const auto output = composer.ReactiveProperty<Value>();
    composer.SingleFactoryNode(
        SelectToValue(composer.Convert(session), composer, [](const UserSession& current) { return current.id; }),
        [=, &authentication](NodeGroupComposer& child, const std::string& user) {
            if (user.empty())
                return output->SetValue(convert({}));
            const CancellationSource source;
            child.RegisterOnDispose([source] { source.Cancel(); });
            const ExtendedAvatarAPIRequests requests(authentication, source.Token());
            Store(ask(requests, user), source.Token(), output, convert).Forget();
        });
    return composer.Convert(output);
}

} // namespace

ReadyPlayerMeSystem::ReadyPlayerMeSystem(
    Propagator::NodeGraph& nodeGraph, Propagator::PriorityInterval priorityInterval,
    AvatarAuthentication& authentication, FrameLoop& frames)
    : ModelBase(nodeGraph, priorityInterval), _authentication(authentication), _frames(frames),
      _userSession(authentication.SessionProperty()),
      _userAvatars([&authentication, session = _userSession](NodeGroupComposer& composer) {
          return Serve<UserAvatars>(
              composer, authentication, session,
              [](const auto& requests, const std::string& user) { return requests.GetUserAvatars(user); },
              [](std::vector<UserAvatarResponse> avatars) { return MakeSharedList(std::move(avatars)); });
      }),
      _avatarColors([&authentication, session = _userSession](NodeGroupComposer& composer, const std::string& avatar) {
          return Serve<ByAssetType<AssetColor>>(
              composer, authentication, session,
              [avatar](const auto& requests, const auto&) { return requests.GetAvatarColors(avatar, AssetType::None); },
              Grouped<AssetColor>);
      }),
      _partnerAssets([&authentication, session = _userSession](NodeGroupComposer& composer, OutfitGender gender) {
          return Serve<ByAssetType<PartnerAsset>>(
              composer, authentication, session,
              [gender](const auto& requests, const auto&) { return requests.GetPartnerAssets(gender); },
              Grouped<PartnerAsset>);
      })
{
    if (IsLoggedIn())
        Log::Info("User session loaded with Id: " + UserSession().id);
}

Task<> ReadyPlayerMeSystem::LoginAsAnonymous(CancellationToken token)
{
    try
    {
        co_await _authentication.SignInAnonymously(std::move(token));
    }
    catch (const std::exception& failure)
    {
        Log::Error("Failed to login as anonymous: " + std::string(failure.what()));
        throw;
    }
    LogUser();
}

Task<> ReadyPlayerMeSystem::LoginWithCode(std::string otp, CancellationToken token)
{
    if (!co_await _authentication.SignInWithCode(std::move(otp), UserSession().id, std::move(token)))
        throw std::runtime_error("The code was refused");
    LogUser();
}

Task<> ReadyPlayerMeSystem::LogoutAndLoginAsAnonymous(CancellationToken token)
{
    _authentication.SignOut();
    return LoginAsAnonymous(std::move(token));
}

Task<UserSession> ReadyPlayerMeSystem::WaitForUserSession(CancellationToken token)
{
    while (_userSession->Value().id.empty())
        co_await _frames.NextUpdate(token);
    co_return _userSession->Value();
}

void ReadyPlayerMeSystem::LogUser() const { Log::Info("User session updated with Id: " + UserSession().id); }

SharedValue<UserSession> ReadyPlayerMeSystem::GetUserSession(NodeGroupComposer& composer)
{
    return composer.Convert(_userSession);
}
SharedValue<UserAvatars> ReadyPlayerMeSystem::GetUserAvatars(NodeGroupComposer& composer)
{
    return _userAvatars.Execute(composer);
}
SharedValue<ByAssetType<AssetColor>>
ReadyPlayerMeSystem::GetAvatarColors(NodeGroupComposer& composer, const std::string& avatarId)
{
    return _avatarColors.Execute(composer, avatarId);
}
SharedValue<ByAssetType<PartnerAsset>>
ReadyPlayerMeSystem::GetPartnerAssets(NodeGroupComposer& composer, OutfitGender gender)
{
    return _partnerAssets.Execute(composer, gender);
}

} // namespace ZUB
