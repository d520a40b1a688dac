#include "views/avatars/AvatarAssetRequests.h"

#include "services/AvatarAddresses.h"
#include "views/avatars/AvatarPicture.h"

#include <stdexcept>

namespace ZUB
{

using namespace Platform;

Task<std::shared_ptr<const Sprite>> AvatarAssetRequests::GetIcon(std::string address, CancellationToken token) const
{
    if (!IsAvatarAddress(address))
        throw std::invalid_argument("An asset's icon isn't with the avatar service");
    return LoadAvatarPicture(_service, _frames, _jobs, std::move(address), std::move(token));
}

} // namespace ZUB
