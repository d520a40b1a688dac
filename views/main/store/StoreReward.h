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

// What a tile sells. The item's record names the template.
class StoreRewardPresenter : public Platform::Component
{
public:
    Platform::Ref<Platform::Image> image;
    Platform::Ref<Platform::LocalizedText> text;

    virtual void
    Present(Propagator::NodeGroupComposer& composer, const ProductReward& reward, Platform::Scope& resolver) = 0;
};

// The template that a record in content/views names. The simple one for unknown names.
const Platform::Template<StoreRewardPresenter>& StoreRewardTemplate(std::string_view name);

// A picture and an amount.
class SimpleStoreRewardPresenter final : public StoreRewardPresenter
{
public:
    void
    Present(Propagator::NodeGroupComposer& composer, const ProductReward& reward, Platform::Scope& resolver) override;
};

// A picture and a name.
class BannerStoreRewardPresenter final : public StoreRewardPresenter
{
public:
    void
    Present(Propagator::NodeGroupComposer& composer, const ProductReward& reward, Platform::Scope& resolver) override;
};

} // namespace ZUB
