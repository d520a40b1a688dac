#include "views/avatars/AvatarPicture.h"

#include "platform/base/Jobs.h"
#include "platform/frame/Background.h"
#include "platform/pictures/Atlas.h"
#include "platform/pixels/Pixels.h"
#include "services/AvatarServiceClient.h"

namespace ZUB
{

using namespace Platform;

Task<std::shared_ptr<const Sprite>> LoadAvatarPicture(
    AvatarServiceClient& service, FrameLoop& frames, Jobs& jobs, std::string address, CancellationToken token)
{
    std::string file = co_await service.Send({.address = address}, token);
    const auto draft = co_await RunInBackground(frames, jobs, [file = std::move(file), address] {
        return std::make_shared<SpriteDraft>(DecodeImage(file, address));
    });
    token.ThrowIfCancellationRequested();
    co_return Atlas::Shared().AddContent(std::move(*draft));
}

} // namespace ZUB
