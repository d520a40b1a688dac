#include "flow/avatar/FindAvatar.h"

#include "avatars/AvatarAuthentication.h"
#include "avatars/ExtendedAvatarAPIRequests.h"
#include "avatars/ReadyPlayerMeSystem.h"
#include "metagame/IPlayerData.h"
#include "metagame/ITitleData.h"
#include "platform/base/Log.h"
#include "platform/base/Random.h"
#include "platform/container/Scope.h"
#include "services/AvatarAddresses.h"

#include <algorithm>
#include <optional>

namespace ZUB
{

using Platform::CancellationToken;
using Platform::Scope;
using Platform::Task;

namespace
{

constexpr const char* k_partner = "zub"; // the game's name with the avatar service

std::string CurrentAvatarId(Scope& container)
{
    const auto address = container.Resolve<IPlayerData>()->GetReadyPlayerMeUrl().value_or("");
    return address.starts_with("https://")
               ? AvatarIdIn(address)
               : container.Resolve<ITitleData>()->GetRandomReadyPlayerMeAvatarId().value_or("");
}

// Loads the avatar's saved version, and deletes its unsaved draft if there is one.
Task<AvatarProperties> OpenAvatar(ExtendedAvatarAPIRequests requests, std::string avatarId)
{
    try
    {
        co_await requests.DeleteAvatar(avatarId, true);
    }
    catch (const std::exception& failure)
    {
        Platform::Log::Info("The old draft can't be deleted: " + std::string(failure.what()));
    }
    co_return co_await requests.GetAvatarMetadata(avatarId, false);
}

using OwnedAvatars = std::vector<UserAvatarResponse>;

// Creates an avatar from the template. If the user already has as many avatars as the service allows, opens the oldest
// one instead, which isn't overwritten until the player saves the draft.
Task<AvatarProperties> BeginAvatar(ExtendedAvatarAPIRequests requests, OwnedAvatars owned, std::string templateId)
{
    constexpr int k_forbidden = 403;
    try
    {
        co_return co_await requests.CreateFromTemplateAvatar(templateId, k_partner);
    }
    catch (const AvatarServiceError& refusal)
    {
        if (refusal.Status() != k_forbidden || owned.empty())
            throw;
    }
    Platform::Log::Info("There is no room for another avatar: the oldest one is changed");
    co_return co_await OpenAvatar(requests, owned.front().id);
}

Task<std::vector<AvatarTemplateData>> Templates(ExtendedAvatarAPIRequests requests)
{
    auto templates = co_await requests.GetAvatarTemplates();
    if (templates.empty())
        throw std::runtime_error("The avatar service has no templates");
    co_return templates;
}

Task<AvatarProperties> MakeAvatar(ExtendedAvatarAPIRequests requests, OwnedAvatars owned)
{
    const auto templates = co_await Templates(requests);
    const int index = Platform::Random().Range(0, static_cast<int>(templates.size()));
    co_return co_await BeginAvatar(requests, std::move(owned), templates[static_cast<std::size_t>(index)].id);
}

// Loads an avatar's properties. Returns nullopt if the service doesn't have the avatar any more.
Task<std::optional<AvatarProperties>> FindLook(ExtendedAvatarAPIRequests requests, std::string avatarId)
{
    constexpr int k_notFound = 404;
    try
    {
        co_return co_await requests.GetAvatarMetadata(avatarId, false);
    }
    catch (const AvatarServiceError& refusal)
    {
        if (refusal.Status() != k_notFound)
            throw;
    }
    co_return std::nullopt;
}

Task<AvatarProperties> CopyAvatar(ExtendedAvatarAPIRequests requests, OwnedAvatars owned, std::string avatarId)
{
    auto look = co_await FindLook(requests, avatarId);
    if (!look)
    {
        Platform::Log::Warning("The avatar is lost, we should create a new avatar");
        co_return co_await MakeAvatar(requests, std::move(owned));
    }
    const auto templates = co_await Templates(requests);
    const AvatarProperties copy = co_await BeginAvatar(requests, std::move(owned), templates.front().id);
    // Removes clothes that only the template wears.
    for (const auto& [kind, piece] : copy.assets)
        look->assets.try_emplace(kind, "");
    look->id.clear();
    co_return co_await requests.UpdateAvatar(copy.id, std::move(*look));
}

Task<AvatarProperties> FindAvatarOfUser(Scope& container, CancellationToken cancellation)
{
    const auto system = container.Resolve<IReadyPlayerMeSystem>();
    if (!system->IsLoggedIn())
        co_await system->LoginAsAnonymous(cancellation);
    const ExtendedAvatarAPIRequests requests(*container.Resolve<AvatarAuthentication>(), cancellation);
    auto owned = co_await requests.GetUserAvatars(system->UserSession().id);

    const std::string id = CurrentAvatarId(container);
    AvatarProperties avatar;
    if (id.empty())
    {
        Platform::Log::Warning("AvatarId is null or empty, we should create a new avatar");
        avatar = co_await MakeAvatar(requests, std::move(owned));
    }
    else if (std::ranges::find(owned, id, &UserAvatarResponse::id) != owned.end())
    {
        Platform::Log::Info("Avatar is owned by user");
        avatar = co_await OpenAvatar(requests, id);
        avatar.isDraft = false;
        co_return avatar;
    }
    else
    {
        Platform::Log::Warning("Avatar is not owned by user, we should create a copy");
        avatar = co_await CopyAvatar(requests, std::move(owned), id);
    }
    avatar.isDraft = true;
    co_return avatar;
}

} // namespace

// Signs in again if the service doesn't know the user any more.
Task<AvatarProperties> FindAvatar(Scope& container, CancellationToken cancellation)
{
    try
    {
        co_return co_await FindAvatarOfUser(container, cancellation);
    }
    catch (const AvatarServiceError&)
    {
        if (container.Resolve<IReadyPlayerMeSystem>()->IsLoggedIn())
            throw;
    }
    co_return co_await FindAvatarOfUser(container, cancellation);
}

} // namespace ZUB
