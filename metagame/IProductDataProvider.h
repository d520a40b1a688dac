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

// `price` is an amount of in-game currency. Real money has a formatted `localizedPrice` instead.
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
    // The returned value lives as long as the composer's NodeGroup.
    virtual SharedValue<bool>
    GetIsProductAvailable(Propagator::NodeGroupComposer& composer, const IProductDefinition& product) const = 0;
};

} // namespace ZUB
