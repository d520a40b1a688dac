#include "platform/pictures/PictureAssets.h"

#include "platform/assets/Assets.h"
#include "platform/base/File.h"
#include "platform/pictures/Atlas.h"
#include "platform/pixels/Pixels.h"

namespace Platform
{

void RegisterPictures(Assets& assets, const std::shared_ptr<const AssetFolder>& folder)
{
    assets.Register<Sprite>(
        folder,
        [](const std::string& path) { return std::make_unique<SpriteDraft>(DecodeImage(ReadFile(path), path)); },
        [](const std::shared_ptr<SpriteDraft>& draft) {
            auto sprite = Atlas::Shared().AddContent(std::move(*draft));
            sprite->texture->Prepare();
            return Task<std::shared_ptr<const Sprite>>::FromResult(std::move(sprite));
        });
    assets.Register<Texture>(
        folder, [](const std::string& path) { return Texture::FromPixels(DecodeImage(ReadFile(path), path)); },
        [](std::shared_ptr<const Texture> texture) {
            texture->Prepare();
            return Task<std::shared_ptr<const Texture>>::FromResult(std::move(texture));
        });
}

} // namespace Platform
