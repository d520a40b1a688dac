#include "views/main/common/Portrait.h"

#include "metagame/IPlayerData.h"
#include "platform/container/Scope.h"
#include "platform/drawing/Image.h"
#include "views/content/AssetLoaderDatabase.h"
#include "views/content/AvatarRenderData.h"
#include "views/framework/ScreenPresenter.h"

namespace ZUB
{

SharedValue<std::string> GetPlayersAvatar(Propagator::NodeGroupComposer& composer, const PresentedScreen& screen)
{
    const auto player = screen.Model<IObservablePlayerData>(composer);
    return OrNoId(Propagator::ExtractToValue(
        player, composer, [](const auto& current) { return current ? current->ReadyPlayerMeUrl() : nullptr; }));
}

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
