#pragma once

#include "framework/screens/StoreDefinition.h"
#include "platform/scene/Template.h"
#include "views/framework/ScreenPresenter.h"

namespace Platform
{
class Button;
class Image;
class LocalizedText;
struct Sprite;
} // namespace Platform

namespace ZUB
{

class Burst;
class IMessage;
class IProductDataProvider;
class Plate;
struct ProductPrice;

struct StoreProductInput
{
    SharedValue<ScreenInstance> model;
    std::shared_ptr<const IStoreProductDefinition> storeProductDefinition;
};

// Shows a product: its contents, its price, and a button that buys it.
class StoreProductPresenter : public ViewBase
{
public:
    Platform::Ref<Plate> panel;
    Platform::Ref<Burst> rays;
    Platform::Ref<Platform::SceneObject> content; // parent of the product's contents
    Platform::Ref<Platform::Button> buyButton;    // disabled while the product isn't available
    Platform::Ref<Platform::SceneObject> priceIconRoot;
    Platform::Ref<Platform::Image> priceIcon;
    Platform::Ref<Platform::LocalizedText> priceText;

    void Present(
        Propagator::NodeGroupComposer& composer, const StoreProductInput& input,
        const std::shared_ptr<Platform::Scope>& resolver);
    // How valuable the product looks, from 0 (plain) to 1 (most colourful).
    void SetRichness(float richness);
    void BuyButtonClicked();

private:
    void PresentPrice(
        Propagator::NodeGroupComposer& composer, const ProductPrice& price, const SharedValue<bool>& isAvailable,
        Platform::Scope& resolver);
    void PresentReward(
        Propagator::NodeGroupComposer& composer, const IProductDataProvider& provider,
        const IProductDefinition& product, const std::shared_ptr<Platform::Scope>& resolver);
    void SetPriceIcon(const std::shared_ptr<const Platform::Sprite>& sprite);

    std::shared_ptr<const IMessage> _buyMessage; // null if the product can't be bought
};

// A product tile, of which several are side by side.
StoreProductPresenter& BuildStoreProduct(Platform::SceneObject& root);
inline constexpr Platform::Template<StoreProductPresenter> k_storeProduct{"Product", BuildStoreProduct};
inline constexpr Platform::Vector2 k_storeProductSize{322, 454};

// A featured product, which is as wide as the store.
StoreProductPresenter& BuildFeaturedStoreProduct(Platform::SceneObject& root);
inline constexpr Platform::Template<StoreProductPresenter> k_featuredStoreProduct{
    "Featured product", BuildFeaturedStoreProduct};
inline constexpr Platform::Vector2 k_featuredStoreProductSize{992, 376};

} // namespace ZUB
