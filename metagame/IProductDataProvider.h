#pragma once

#include "framework/screens/Reward.h"
#include "propagator/SharedValue.h"

#include <string>

namespace Propagator
{
class NodeGroupComposer;
}

namespace ZUB
{

class IProductDefinition;

struct ProductReward
{
    Reward reward;
    std::string itemId;
};

// An amount of in-game currency, or a formatted price in real money.
struct ProductPrice
{
    Reward price;
    std::string localizedPrice;
};

// What the store's tiles show of a product.
class IProductDataProvider
{
public:
    virtual ~IProductDataProvider() = default;
    virtual ProductReward GetProductReward(const IProductDefinition& product) const = 0;
    virtual ProductPrice GetPrice(const IProductDefinition& product) const = 0;
    // The returned value lives as long as the composer's group.
    virtual SharedValue<bool>
    GetIsProductAvailable(Propagator::NodeGroupComposer& composer, const IProductDefinition& product) const = 0;
};

} // namespace ZUB
