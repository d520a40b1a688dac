#include "views/main/store/StoreReward.h"

#include "platform/container/Scope.h"
#include "platform/drawing/Image.h"
#include "platform/localization/LocalizedString.h"
#include "platform/localization/LocalizedText.h"
#include "platform/text/Text.h"
#include "views/content/AssetLoaderDatabase.h"
#include "views/content/ItemViewData.h"
#include "views/content/OrEmpty.h"
#include "views/widgets/Style.h"

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

namespace
{

// Shows a grey rectangle if there is no picture.
void ShowPicture(Image& image, const std::shared_ptr<const Sprite>& texture)
{
    image.SetSprite(texture);
    image.SetColor(texture ? Color{1, 1, 1, 1} : Color{0.5F, 0.5F, 0.5F, 1});
}

template <typename T>
T& Build(SceneObject& root, const Place& picture, const Place& words, const Type& type)
{
    Fill().Apply(root);
    auto& presenter = root.Add<T>();
    presenter.image = AddPicture(root, picture);
    presenter.image->SetKeepsAspect(true);
    presenter.image->SetColor({0, 0, 0, 0}); // invisible until the picture is loaded
    Text& text = AddText(root, words, type);
    text.SetWraps(false);
    text.SetSmallestSize(Type::small.size);
    text.SetOutline(6, Palette::ink);
    presenter.text = Localized(text);
    return presenter;
}

StoreRewardPresenter& BuildSimple(SceneObject& root)
{
    return Build<SimpleStoreRewardPresenter>(
        root, Fill().Inset(10, 36).Up(34), Bottom(84).Up(2), {Type::Face::Display, 76});
}

StoreRewardPresenter& BuildBanner(SceneObject& root)
{
    return Build<BannerStoreRewardPresenter>(
        root, At({0, 0.5F}, 400, 340).Right(20), {{0, 0.5F}, {1, 1}, {0.5F, 0.5F}, {200, -10}, {-500, -20}},
        Type::title);
}

} // namespace

const Template<StoreRewardPresenter>& StoreRewardTemplate(std::string_view name)
{
    static constexpr Template<StoreRewardPresenter> k_simple{"SimpleStoreReward", BuildSimple};
    static constexpr Template<StoreRewardPresenter> k_banner{"BannerStoreReward", BuildBanner};
    return name == k_banner.Name() ? k_banner : k_simple;
}

void SimpleStoreRewardPresenter::Present(NodeGroupComposer& composer, const ProductReward& reward, Scope& resolver)
{
    const auto& [given, itemId] = reward;
    const auto loader = resolver.Resolve<IAssetLoaderCreator<RewardViewData>>();
    const auto item = loader->LoadAsset(composer, ConstantValue::Create(given.rewardItemId));
    const auto product =
        loader->LoadAsset(composer, ConstantValue::Create(itemId.empty() ? given.rewardItemId : itemId));
    composer.FunctionNode(
        [=, view = Ref(*this), amount = given.amount] {
            const auto loaded = item->GetSilently();
            const auto pictured = product->GetSilently();
            if (!view || (!loaded && !pictured))
                return;
            ShowPicture(*view->image, pictured ? pictured->texture : loaded->texture);
            if (!loaded || !loaded->amountString)
                return;
            const auto string = loaded->amountString->CopyReference();
            string->Set("amount", amount);
            view->text->SetString(string);
            Text& text = *view->text->Object().Find<Text>();
            text.SetColor(loaded->amountStringColor);
            text.SetEnabled(loaded->amountStringColor.a > 0); // an invisible text would still show its outline
        },
        item, product);
}

void BannerStoreRewardPresenter::Present(NodeGroupComposer& composer, const ProductReward& reward, Scope& resolver)
{
    const auto product = resolver.Resolve<IAssetLoaderCreator<RewardViewData>>()->LoadAsset(
        composer, ConstantValue::Create(reward.itemId));
    composer.FunctionNode(
        [=, view = Ref(*this)] {
            const auto loaded = product->GetSilently();
            if (!view || !loaded)
                return;
            view->text->SetString(loaded->displayName);
            ShowPicture(*view->image, loaded->texture);
        },
        product);
}

} // namespace ZUB
