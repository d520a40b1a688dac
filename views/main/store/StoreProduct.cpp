#include "views/main/store/StoreProduct.h"

#include "framework/screens/ProductDefinition.h"
#include "platform/drawing/Image.h"
#include "platform/localization/LocalizedString.h"
#include "platform/localization/LocalizedText.h"
#include "platform/text/Text.h"
#include "platform/ui/Button.h"
#include "platform/ui/LinearGroup.h"
#include "views/binding/ObservableModel.h"
#include "views/content/AssetLoaderDatabase.h"
#include "views/content/ItemViewData.h"
#include "views/content/OrEmpty.h"
#include "views/framework/Instances.h"
#include "views/main/store/StoreReward.h"
#include "views/widgets/Burst.h"
#include "views/widgets/Style.h"

#include <algorithm>
#include <cmath>

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

void StoreProductPresenter::Present(
    NodeGroupComposer& composer, const StoreProductInput& input, const std::shared_ptr<Scope>& resolver)
{
    const auto product = input.storeProductDefinition;
    if (const int bonus = product->BonusPercent(); bonus > 0)
        SetRichness(static_cast<float>(bonus) / 50);
    buyButton->Object().SetName("Buy " + product->ProductDefinition().ItemId());
    _buyMessage = product->ProductDefinition().CreateBuyMessage();

    FollowPublisher(composer, ModelOf<IMessageBusPublisher>(input.model, composer));
    composer.SingleFactoryNode(
        ModelOf<IProductDataProvider>(input.model, composer),
        [=, view = Ref(*this)](NodeGroupComposer& child, const std::shared_ptr<IProductDataProvider>& provider) {
            if (!view || !provider)
                return;
            const IProductDefinition& sold = product->ProductDefinition();
            const auto isAvailable = provider->GetIsProductAvailable(child, sold);
            child.FunctionNode(
                [=] {
                    if (view)
                        view->buyButton->SetInteractive(isAvailable->GetSilently());
                },
                isAvailable);
            view->PresentPrice(child, provider->GetPrice(sold), isAvailable, *resolver);
            view->PresentReward(child, *provider, sold, resolver);
        });
}

void StoreProductPresenter::PresentPrice(
    NodeGroupComposer& composer, const ProductPrice& price, const SharedValue<bool>& isAvailable, Scope& resolver)
{
    if (!price.localizedPrice.empty())
    {
        priceText->SetEnabled(false);
        priceText->Object().Find<Text>()->SetText(price.localizedPrice);
        SetPriceIcon(nullptr);
        return;
    }
    if (price.price.rewardItemId.empty())
        priceText->SetReference("Core", "price.none");
    const auto money = resolver.Resolve<IAssetLoaderCreator<RewardViewData>>()->LoadAsset(
        composer, ConstantValue::Create(price.price.rewardItemId));
    composer.FunctionNode(
        [=, view = Ref(*this), amount = price.price.amount] {
            const auto loaded = money->GetSilently();
            if (!view || !loaded)
                return;
            view->SetPriceIcon(loaded->amountIcon);
            if (!loaded->amountString)
                return;
            const auto string = loaded->amountString->CopyReference();
            string->Set("amount", amount);
            string->Set("available", isAvailable->GetSilently());
            view->priceText->SetString(string);
        },
        money, isAvailable);
}

void StoreProductPresenter::PresentReward(
    NodeGroupComposer& composer, const IProductDataProvider& provider, const IProductDefinition& product,
    const std::shared_ptr<Scope>& resolver)
{
    const auto id = ConstantValue::Create(product.ItemId());
    const auto loader = resolver->Resolve<IAssetLoaderCreator<RewardViewData>>();
    const auto item = loader->LoadAsset(composer, id);
    composer.SingleFactoryNode(
        item, loader->GetLoadingStatus(composer, id),
        [parent = content, resolver, reward = provider.GetProductReward(product)](
            NodeGroupComposer& child, const std::shared_ptr<const RewardViewData>& loaded, AssetLoadStatus ended) {
            if (!parent || ended == AssetLoadStatus::None)
                return;
            Instantiate(child, StoreRewardTemplate(OrEmpty(loaded).storeRewardPresenter), *parent)
                .Present(child, reward, *resolver);
        });
}

void StoreProductPresenter::SetPriceIcon(const std::shared_ptr<const Sprite>& sprite)
{
    priceIconRoot->SetActive(sprite != nullptr);
    priceIcon->SetSprite(sprite);
}

void StoreProductPresenter::SetRichness(float richness)
{
    const auto between = [share = std::clamp(richness, 0.0F, 1.0F)](const Color& poor, const Color& rich) {
        return Color{
            std::lerp(poor.r, rich.r, share), std::lerp(poor.g, rich.g, share), std::lerp(poor.b, rich.b, share), 1};
    };
    constexpr const Area& k_area = Area::store;
    constexpr Color k_richest = Palette::Hex(0xE2447E);
    Plate::Style style = panel->GetStyle();
    style.fill = between(k_area.panel, k_area.rays);
    panel->SetStyle(style);
    rays->SetColor(between(k_area.wall, k_richest));
}

void StoreProductPresenter::BuyButtonClicked()
{
    const auto message = _buyMessage; // a copy, because the purchase may destroy this object
    if (const auto publisher = messageBusPublisher; publisher && message)
        publisher->Publish(*message);
}

namespace
{

void AddBuyButton(SceneObject& panel, const Place& place, StoreProductPresenter& product)
{
    Button& button = AddButton(panel, place, Look::reward, "", Call<&StoreProductPresenter::BuyButtonClicked>(product));
    button.SetInteractive(false);
    product.buyButton = button;

    HorizontalGroup& row = AddRow(FaceOf(button), Fill().Inset(24, 0), 8);
    row.SetChildSizes(ChildSize::Fit, ChildSize::Share);
    row.SetAlignment({0.5F, 0.5F});
    product.priceIconRoot = row.Object().AddChild("Icon", Centre(56, 56));
    product.priceIcon = AddPicture(*product.priceIconRoot, Centre(56, 56));
    product.priceIconRoot->SetActive(false);
    Text& price = LabelOf(button);
    price.Object().SetParent(&row.Object(), Keep::Values);
    price.SetFontSize(58);
    product.priceText = Localized(price);
}

StoreProductPresenter&
Build(SceneObject& root, const Place& content, const Place& button, Vector2 light, float richness)
{
    constexpr float k_cut = 24;
    auto& product = root.Add<StoreProductPresenter>();
    Plate& panel = AddPanel(
        root, Fill(),
        {.line = Palette::ink,
         .ink = Palette::bone,
         .lineWidth = Line::panel,
         .cut = k_cut,
         .shadow = {8, -8},
         .shadowColor = Palette::ink});
    product.panel = panel;
    auto& rays = panel.Object().AddChild("Rays", Fill().Inset(Line::panel, Line::panel)).Add<Burst>();
    rays.source = light;
    rays.cut = k_cut;
    product.rays = rays;
    product.SetRichness(richness);
    product.content = panel.Object().AddChild("Content", content);
    AddBuyButton(panel, button, product);
    return product;
}

} // namespace

StoreProductPresenter& BuildStoreProduct(SceneObject& root)
{
    return Build(root, Fill().Inset(20, 82).Up(62), Bottom(128).Inset(20, 0).Up(18), {0.5F, 0.64F}, 0);
}

StoreProductPresenter& BuildFeaturedStoreProduct(SceneObject& root)
{
    return Build(root, Fill(), At({1, 0}, 420, Space::touch).Left(40).Up(30), {0.22F, 0.5F}, 1);
}

} // namespace ZUB
