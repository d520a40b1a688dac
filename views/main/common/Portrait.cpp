#include "views/main/common/Portrait.h"

#include "metagame/IPlayerData.h"
#include "platform/container/Scope.h"
#include "platform/drawing/Image.h"
#include "views/content/AssetLoaderDatabase.h"
#include "views/content/AvatarRenderData.h"
#include "views/content/ItemViewData.h"
#include "views/content/OrEmpty.h"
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

void ShowTrainer(
    Propagator::NodeGroupComposer& composer, const Platform::Ref<Platform::Image>& figure,
    const SharedValue<std::string>& trainerId, Platform::Scope& resolver)
{
    const auto assetId = Propagator::SelectToValue(
        trainerId, composer, [](const std::string& id) { return id.empty() ? std::string("TrainerNone") : id; });
    const auto trainer = resolver.Resolve<IAssetLoaderCreator<TrainerViewData>>()->LoadAsset(composer, assetId);
    composer.FunctionNode(
        [=] {
            if (!figure)
                return;
            const auto texture = OrEmpty(trainer->GetSilently()).texture;
            figure->SetSprite(texture);
            figure->Object().SetActive(texture != nullptr);
        },
        trainer);
}

} // namespace ZUB
