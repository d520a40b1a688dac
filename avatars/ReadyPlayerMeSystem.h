#pragma once

#include "avatars/AvatarAuthentication.h"
#include "avatars/AvatarRecords.h"
#include "propagator/ModelBase.h"
#include "propagator/NodeGroupCache.h"
#include "propagator/SharedValue.h"

#include <map>
#include <memory>
#include <string>
#include <vector>

namespace ZUB
{

class ExtendedAvatarAPIRequests;

using UserAvatars = Platform::SharedList<UserAvatarResponse>;
// The service's colours or assets, by asset type. Null until the first answer.
template <typename T>
using ByAssetType = std::shared_ptr<const std::map<AssetType, std::vector<T>>>;

// For navigation nodes: the session with the avatar service.
class IReadyPlayerMeSystem
{
public:
    virtual ~IReadyPlayerMeSystem() = default;

    virtual bool IsLoggedIn() const = 0;
    virtual ZUB::UserSession UserSession() const = 0;
    virtual Platform::Task<> LoginAsAnonymous(Platform::CancellationToken token) = 0;
    // If the code is refused, throws and keeps the current session.
    virtual Platform::Task<> LoginWithCode(std::string otp, Platform::CancellationToken token) = 0;
    virtual Platform::Task<> LogoutAndLoginAsAnonymous(Platform::CancellationToken token) = 0;
    virtual Platform::Task<ZUB::UserSession> WaitForUserSession(Platform::CancellationToken token) = 0;
    virtual SharedValue<UserAvatars> GetUserAvatars(Propagator::NodeGroupComposer& composer) = 0;
    virtual SharedValue<ByAssetType<AssetColor>>
    GetAvatarColors(Propagator::NodeGroupComposer& composer, const std::string& avatarId) = 0;
};

// For views: the session with the avatar service, and its data, which is reloaded when the user changes.
class IObservableReadyPlayerMeSystem
{
public:
    virtual ~IObservableReadyPlayerMeSystem() = default;

    virtual SharedValue<ZUB::UserSession> GetUserSession(Propagator::NodeGroupComposer& composer) = 0;
    virtual SharedValue<UserAvatars> GetUserAvatars(Propagator::NodeGroupComposer& composer) = 0;
    virtual SharedValue<ByAssetType<AssetColor>>
    GetAvatarColors(Propagator::NodeGroupComposer& composer, const std::string& avatarId) = 0;
    virtual SharedValue<ByAssetType<PartnerAsset>>
    GetPartnerAssets(Propagator::NodeGroupComposer& composer, OutfitGender gender) = 0;
};

// The player's session with the avatar service, and the avatars, colours and assets that the service offers.
class ReadyPlayerMeSystem final : public Propagator::ModelBase,
                                  public IReadyPlayerMeSystem,
                                  public IObservableReadyPlayerMeSystem
{
public:
    using Dependencies = Platform::Inject<
        Propagator::NodeGraph, Propagator::PriorityInterval, AvatarAuthentication, Platform::FrameLoop>;
    ReadyPlayerMeSystem(
        Propagator::NodeGraph& nodeGraph, Propagator::PriorityInterval priorityInterval,
        AvatarAuthentication& authentication, Platform::FrameLoop& frames);

    bool IsLoggedIn() const override { return _authentication.IsSignedIn(); }
    ZUB::UserSession UserSession() const override { return _authentication.Session(); }
    Platform::Task<> LoginAsAnonymous(Platform::CancellationToken token) override;
    Platform::Task<> LoginWithCode(std::string otp, Platform::CancellationToken token) override;
    Platform::Task<> LogoutAndLoginAsAnonymous(Platform::CancellationToken token) override;
    Platform::Task<ZUB::UserSession> WaitForUserSession(Platform::CancellationToken token) override;

    SharedValue<ZUB::UserSession> GetUserSession(Propagator::NodeGroupComposer& composer) override;
    SharedValue<UserAvatars> GetUserAvatars(Propagator::NodeGroupComposer& composer) override;
    SharedValue<ByAssetType<AssetColor>>
    GetAvatarColors(Propagator::NodeGroupComposer& composer, const std::string& avatarId) override;
    SharedValue<ByAssetType<PartnerAsset>>
    GetPartnerAssets(Propagator::NodeGroupComposer& composer, OutfitGender gender) override;

private:
    void LogUser() const;

    AvatarAuthentication& _authentication;
    Platform::FrameLoop& _frames;
    std::shared_ptr<Platform::ReactiveProperty<ZUB::UserSession>> _userSession;
    Propagator::NodeGroupCache<SharedValue<UserAvatars>> _userAvatars;
    Propagator::NodeGroupCache<std::string, SharedValue<ByAssetType<AssetColor>>> _avatarColors;
    Propagator::NodeGroupCache<OutfitGender, SharedValue<ByAssetType<PartnerAsset>>> _partnerAssets;
};

} // namespace ZUB
