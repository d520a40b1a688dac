#pragma once

#include "metagame/IProductDataProvider.h"
#include "platform/scene/Template.h"
#include "propagator/NodeGroupComposer.h"

#include <string_view>

namespace Platform
{
class Image;
class LocalizedText;
class Scope;
} // namespace Platform

namespace ZUB
{

// Shows the contents of a product. The item's record names the template to use.
class StoreRewardPresenter : public Platform::Component
{
public:
    Platform::Ref<Platform::Image> image;
    Platform::Ref<Platform::LocalizedText> text;

    virtual void
    Present(Propagator::NodeGroupComposer& composer, const ProductReward& reward, Platform::Scope& resolver) = 0;
};

// Finds a template by the name in the item's record (content/views). Unknown names get the simple template.
const Platform::Template<StoreRewardPresenter>& StoreRewardTemplate(std::string_view name);

// Shows a picture and an amount.
class SimpleStoreRewardPresenter final : public StoreRewardPresenter
{
public:
    void
    Present(Propagator::NodeGroupComposer& composer, const ProductReward& reward, Platform::Scope& resolver) override;
};

// Shows a picture and a name.
class BannerStoreRewardPresenter final : public StoreRewardPresenter
{
public:
    void
    Present(Propagator::NodeGroupComposer& composer, const ProductReward& reward, Platform::Scope& resolver) override;
};

} // namespace ZUB
