#include "views/main/common/Portrait.h"

#include "platform/container/Scope.h"
#include "platform/drawing/Image.h"
#include "views/content/AssetLoaderDatabase.h"
#include "views/content/AvatarRenderData.h"

namespace ZUB
{

void PresentPortrait(
    Propagator::NodeGroupComposer& composer, Platform::Scope& scope, const SharedValue<std::string>& avatar,
    Platform::Ref<Platform::Image> image, std::shared_ptr<const Platform::Sprite> stranger)
{
    const auto portrait = scope.Resolve<IAssetLoaderCreator<AvatarRenderData>>()->LoadAsset(composer, avatar);
    composer.FunctionNode(
        [=] {
            const auto loaded = portrait->GetSilently();
            if (image)
                image->SetSprite(loaded && loaded->texture ? loaded->texture : stranger);
        },
        portrait);
}

} // namespace ZUB
