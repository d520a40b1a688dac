#pragma once

#include "avatars/IReadyPlayerMeCache.h"
#include "framework/screens/ReadyPlayerMeAvatarCreatorModel.h"
#include "platform/container/Scope.h"
#include "services/AvatarAddresses.h"

namespace ZUB
{

// Shows the changed avatar that the service has returned, as a draft that isn't saved yet.
inline void ShowDraft(Platform::Scope& container, AvatarProperties changed)
{
    changed.isDraft = true;
    const std::string address = AvatarPreviewAddress(changed.id);
    container.Resolve<IReadyPlayerMeAvatarCreatorModel>()->SetAvatarProperties(std::move(changed));
    container.Resolve<IReadyPlayerMeCache>()->ForceUpdate(address);
}

} // namespace ZUB
